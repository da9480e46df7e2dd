using static LastOrders.ConUtils;

namespace LastOrders;

/// <summary>How hard a blow was, for whoever strikes: a jab, a bottle brought down in passing, a swing or a chair with everything behind it.</summary>
public enum BlowWeight { Light, Full, Heavy }

/// <summary>One hit, as the balance of a figure feels it: where, how hard, and how well one keeps upright while reeling from it.</summary>
public sealed class HitFeedback
{
    public CWRigidBody? feedbackARB;

    /// <summary>Where it struck: in the world, if known, and in the segment's space.</summary>
    public Vector3 worldPos, localPos;

    /// <summary>N·s, in the world.</summary>
    public Vector3 force;

    /// <summary>In a file: the segment that strikes.</summary>
    public int hitARBIndex = -1;

    /// <summary>A jab has up to 125 N·s, when somebody leans into it.</summary>
    public BlowWeight Weight => force.Length() switch { < 140 => BlowWeight.Light, < 180 => BlowWeight.Full, _ => BlowWeight.Heavy };

    /// <summary>As one shall see it: 0 for a light jab, 1 for a swing with everything behind it.</summary>
    public float Strength => Math.Clamp((force.Length() - Jab) / (Swing - Jab), 0, 1);

    private const float Jab = 90, Swing = 250; // N·s

    public float minTime, bodySpringKp, bodySpringKd;

    /// <summary>Replace the state's own gains where they are above 0.</summary>
    public float rootExternalForceKp, rootExternalForceKd, rootExternalTorqueKp, rootExternalTorqueKd;

    public float damage;

    /// <summary>Of an attacker's record: this attack has landed, was caught by an arm, or only pushes.</summary>
    public bool hasHit, isBlocked, isPush;

    /// <summary>He looks at who struck him, and away when it is over.</summary>
    public bool isLookHit;

    /// <summary>As good as nothing keeps him upright.</summary>
    public void LoseFooting() => rootExternalForceKp = rootExternalForceKd = rootExternalTorqueKp = rootExternalTorqueKd = 0.01f;

    /// <summary>For whoever suffers it: a hit of his own, that hasn't landed anywhere.</summary>
    public HitFeedback Copy()
    {
        var copy = (HitFeedback)MemberwiseClone();
        (copy.worldPos, copy.hitARBIndex, copy.hasHit) = (default, -1, false);
        return copy;
    }

    public void readHitFeedback(ConReader reader)
    {
        while (reader.Read(CON_HITFEEDBACK_END))
            switch (reader.Type)
            {
                case CON_HITFORCE: force = reader.Vector; break;
                case CON_HITMINTIME: minTime = reader.Number; break;
                case CON_HITBODYSPRINGKP: bodySpringKp = reader.Number; break;
                case CON_HITBODYSPRINGKD: bodySpringKd = reader.Number; break;
                case CON_HITROOTEXTERNALFORCEKP: rootExternalForceKp = reader.Number; break;
                case CON_HITROOTEXTERNALFORCEKD: rootExternalForceKd = reader.Number; break;
                case CON_HITROOTEXTERNALTORQUEKP: rootExternalTorqueKp = reader.Number; break;
                case CON_HITROOTEXTERNALTORQUEKD: rootExternalTorqueKd = reader.Number; break;
                case CON_HITPOWER: damage = reader.Number; break;
            }
    }
}
