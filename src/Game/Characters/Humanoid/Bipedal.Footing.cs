namespace LastOrders;

/// <summary>Whether his legs carry him while he reels.</summary>
public partial class Bipedal
{
    private const float Footless = 0.7f; // seconds
    private const float Lame = 0.05f, Surprised = 0.25f; // strength of the leg that was struck, and of the other one
    private const float Loose = 0.2f; // of what slows them: stiff legs would carry him without any strength

    private float standsAgain;

    /// <summary>A hard low blow takes the leg away: it gives, and nothing holds him upright over it until he is down or has caught himself.</summary>
    private void LoseFooting(CWRigidBody segment, float impulse)
    {
        bool isLame = Time.Now < standsAgain, sweeps = impulse >= Sweeps(segment.bodyName);
        if (characterType == CharacterType.player || hurtFeedback is not { } hit || !isLame && !sweeps) return;
        hit.LoseFooting();
        var balance = controller!;
        balance.rootExternalForceKp = balance.rootExternalForceKd = balance.rootExternalTorqueKp = balance.rootExternalTorqueKd = 0;
        if (!sweeps) return;
        standsAgain = Time.Now + Footless;
        if (!isLame) Run(Limp(segment.bodyName[0]));
    }

    /// <summary>N·s: a full swing against the shin does, a jab doesn't.</summary>
    private static float Sweeps(string part) => part switch
    {
        [_, .. "LowerLeg" or "Foot"] => 150,
        [_, .. "UpperLeg"] => 220,
        "pelvis" => 300,
        _ => float.PositiveInfinity,
    };

    /// <param name="side">"l" or "r"; any other letter is both.</param>
    private IEnumerator<Wait> Limp(char side)
    {
        while (Time.Now < standsAgain && !isFallDown)
        {
            foreach (var muscle in marionette!.Muscles) // the next step that he tries gives them their strength back
                if (muscle.IsLeg) (muscle.MuscleWeight, muscle.MuscleDamper) = (side is 'l' or 'r' && muscle.Name[0] != side ? Surprised : Lame, Loose);
            yield return Wait.Step;
        }
        if (side is not ('l' or 'r')) yield break;
        Bend(Dragged, Trails);
        yield return Wait.Seconds(Drags);
        if (this.Exists()) Bend(0, 0);

        void Bend(float hip, float knee)
        {
            behaviour!.setHipBend(side == 'l' ? hip : 0, side == 'r' ? hip : 0);
            behaviour.setKneeBend(side == 'l' ? knee : 0, side == 'r' ? knee : 0);
        }
    }

    private const float Drags = 5, Dragged = -15, Trails = -8; // seconds in which he spares that leg, and degrees that it is behind him

    private const float Jellied = 4, JellyPin = 0.25f, JellyStrength = 0.4f; // seconds, and what is left of his legs

    private float wobblesUntil;

    public bool IsWobbly => Time.Now < wobblesUntil;

    /// <summary>For a while his legs are like what he was struck with.</summary>
    public void WobbleAtTheKnees()
    {
        bool wobbles = IsWobbly;
        wobblesUntil = Time.Now + Jellied;
        if (!wobbles && characterType == CharacterType.enemy && controller is not null) (GameManager.instance.OrNull() as Component ?? this).Run(Wobble());
    }

    private IEnumerator<Wait> Wobble()
    {
        while (this.Exists() && IsWobbly)
        {
            foreach (bool isLeft in (bool[])[true, false]) controller!.setKneeIsFree(isLeft, true);
            foreach (var muscle in marionette!.Muscles)
                if (muscle.IsLeg) (muscle.PinWeight, muscle.MuscleWeight, muscle.MuscleDamper) = (JellyPin, JellyStrength, Loose);
            yield return Wait.Step;
        }
        if (!this.Exists()) yield break;
        foreach (bool isLeft in (bool[])[true, false]) controller!.setKneeIsFree(isLeft, false);
        controller!.updateState();
    }

    private const float Lifted = 0.15f, Hanging = 0.04f; // seconds without a foot on the floor, strength of who hangs there

    private const float LikeAPlank = 30; // degrees that he leans

    private float stoodAt;

    /// <summary>Whoever is lifted by an arm hangs below the hand like a coat, until he has his feet below himself.</summary>
    private void HangLoose()
    {
        var balance = controller!;
        // who is beaten doesn't try again
        bool stands = balance.isFootInContactWithTheGround() && balance.fallDownAngle < LikeAPlank && !(isDead && balance.hangs);
        if (!isDragging || KeepsStrength || stands) stoodAt = Time.Now;
        bool hangs = Time.Now > stoodAt + Lifted;
        if (hangs == balance.hangs) return;
        balance.hangs = hangs;
        marionette!.MuscleWeight = hangs ? Hanging : 1;
        marionette.InternalCollisions = true;
    }

    private const float HipSpring = 4000, HipDamper = 400; // N/m, N·s/m

    /// <summary>Legs don't fold up under somebody who reels. Never on somebody who lies: it would lift him by the hips.</summary>
    private void HoldUpHips()
    {
        var hips = controller!.root;
        float bent = controller.legLength - Vector3.Distance(hips.Object.Position, controller.standFootBasePosition);
        if (bent <= 0) return;
        float rise = Vector3.Dot(hips.getCMVelocity(), SimGlobals.upAxis);
        hips.body!.AddForce(SimGlobals.upAxis * (bent * HipSpring - rise * HipDamper));
    }
}
