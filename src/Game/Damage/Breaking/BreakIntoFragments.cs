namespace LastOrders;

/// <summary>A simple thing that turns into a handful of others when it hits the ground.</summary>
public sealed class BreakIntoFragments : Component
{
    /// <summary>One is picked for each piece.</summary>
    public Template[] randomFragments = [];

    /// <summary>Only what has this tag breaks it; empty for anything.</summary>
    public string tagToBreakOnHit = "ground";

    public int count;

    /// <summary>After a knock that leaves it whole it looks for its rest again, this often (seconds).</summary>
    public bool restsAgain;

    public float timeToStatic = 1;

    private bool isBroken;      // it may meet two floors at once

    protected override void OnStart() => Run(SetStatic());

    protected override void OnContactBegin(Contact contact)
    {
        if (contact.OtherObject.Tag == Object.Tag) return;
        Object.IsStatic = false;
        if (tagToBreakOnHit == "" || contact.OtherObject.Tag == tagToBreakOnHit) DestroyAndCreateFragments();
        else if (restsAgain) Run(SetStatic());
    }

    public IEnumerator<Wait> SetStatic()
    {
        var body = Get<RigidBody>();
        do yield return Wait.Seconds(timeToStatic);
        while (body.OrNull()?.Velocity.Length() > 0.1f);
        Object.IsStatic = true;
    }

    public void DestroyAndCreateFragments()
    {
        if (isBroken) return;
        isBroken = true;
        for (int i = 0; i < count && randomFragments.Length > 0; i++)
        {
            var turn = Quaternion.CreateFromYawPitchRoll(Chance.Range(0, MathF.Tau), Chance.Range(0, MathF.Tau), Chance.Range(0, MathF.Tau));
            Chance.Pick(randomFragments).Make(Object.Position + InsideSphere(), turn);
        }
        StopAll();
        Object.Destroy();
    }

    private static Vector3 InsideSphere()
    {
        Vector3 point;
        do point = new(Chance.Range(-1, 1f), Chance.Range(-1, 1f), Chance.Range(-1, 1f));
        while (point.LengthSquared() > 1);
        return point;
    }
}
