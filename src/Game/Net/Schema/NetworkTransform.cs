namespace LastOrders;

/// <summary>
/// A pose in a state: bound to an object, it is read from there by the owner and written there by everybody else, a little later
/// than it came, so that movement stays even when packets don't.
/// </summary>
public sealed class NetworkTransform
{
    private const float Still = 0.001f;        // units and radians that aren't worth a message
    private const double LeastApart = 0.01;    // seconds: two poses at nearly the same moment would make a speed that bursts the physics
    private const double Ahead = 0.1;          // seconds that a movement is carried on when nothing comes
    private const float Fastest = 90;          // units a second: whatever seems faster was put there, and doesn't go on like that
    private const double Rest = 0.15, SetsOff = 0.03;
    private const float Settles = 0.1f, Most = 1.5f; // seconds in which a wrong guess is made good; units: more than that was no guess
    private const int Remembered = 16;

    private readonly List<(double Moment, Vector3 Position, Quaternion Rotation)> past = [];
    private (double Moment, Vector3 Position, Vector3 Speed, Quaternion Rotation) shown;
    private double guessedFrom; // the newest that was known when the last picture went beyond it; 0 when it didn't
    private Vector3 owed;
    private Quaternion owedTurn = Quaternion.Identity;

    /// <summary>Nothing, and the pose is neither told nor shown.</summary>
    public SceneObject? Bound { get; set; }

    /// <summary>The newest that is known, not what is seen now.</summary>
    public Vector3 Position { get; private set; }

    /// <inheritdoc cref="Position"/>
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;

    /// <summary>A first pose has come.</summary>
    public bool IsKnown { get; private set; }

    /// <summary>Farther than this between two poses it jumps; 0 takes each as it is.</summary>
    internal float Snap { get; init; }

    internal bool Read()
    {
        if (!Bound.Exists()) return false;
        var (position, rotation) = (Bound.Position, Bound.Rotation);
        bool isStill = IsKnown && Vector3.DistanceSquared(position, Position) < Still * Still
            && MathF.Abs(Quaternion.Dot(rotation, Rotation)) > 1 - Still * Still;
        if (isStill) return false;
        (Position, Rotation, IsKnown) = (position, rotation, true);
        return true;
    }

    internal void Write(Packet to) => to.PutPose(Position, Rotation);

    internal void Read(Packet from, double moment, bool isNew)
    {
        var (position, rotation) = from.GetPose();
        if (!isNew) return;
        (Position, Rotation, IsKnown) = (position, rotation, true);
        if (past.Count > 0 && moment < past[^1].Moment + LeastApart)
        {
            past[^1] = (past[^1].Moment, position, rotation);
            return;
        }
        // After a rest the last pose is old: what begins now didn't begin then.
        if (past.Count > 0 && moment - past[^1].Moment > Rest) past.Add((moment - SetsOff, past[^1].Position, past[^1].Rotation));
        past.Add((moment, position, rotation));
        if (past.Count > Remembered) past.RemoveAt(0);
    }

    internal void Show(double moment)
    {
        if (!IsKnown || !Bound.Exists()) return;
        var (position, rotation) = At(moment);
        MakeGood(moment, position, rotation);
        Bound.SetPose(position + owed, Quaternion.Normalize(owedTurn * rotation));
    }

    /// <summary>What was carried on while nothing came went another way meanwhile: nobody jumps there, he glides.</summary>
    private void MakeGood(double moment, Vector3 position, Quaternion rotation)
    {
        double newest = past.Count > 1 ? past[^1].Moment : moment;
        bool waits = moment > newest + Ahead, waited = guessedFrom > 0 && shown.Moment > guessedFrom + Ahead;
        float passed = (float)Math.Clamp(moment - shown.Moment, 1e-4, Ahead), left = MathF.Exp(-passed / Settles);
        (owed, owedTurn) = (owed * left, Quaternion.Slerp(Quaternion.Identity, owedTurn, left));
        if (guessedFrom > 0 && (newest > guessedFrom || waits != waited))
        {
            owed += shown.Position + shown.Speed * passed - position;
            owedTurn *= shown.Rotation * Quaternion.Conjugate(rotation);
            if (owed.Length() > Most) (owed, owedTurn) = (default, Quaternion.Identity);
        }
        shown = (moment, position, waits ? default : (position - shown.Position) / passed, rotation);
        guessedFrom = moment > newest ? newest : 0;
    }

    /// <summary>Where it was at a moment of its owner's time.</summary>
    public (Vector3 Position, Quaternion Rotation) At(double moment)
    {
        if (past.Count < 2) return (Position, Rotation);
        int next = past.FindIndex(p => p.Moment >= moment);
        if (next == 0) return (past[0].Position, past[0].Rotation);
        var (a, b) = next < 0 ? (past[^2], past[^1]) : (past[next - 1], past[next]);
        float leap = Vector3.Distance(a.Position, b.Position);
        bool jumps = Snap > 0 && leap > Snap || leap > Fastest * (b.Moment - a.Moment);
        if (jumps || next < 0 && moment > b.Moment + Ahead) return (b.Position, b.Rotation);
        float way = (float)((moment - a.Moment) / (b.Moment - a.Moment));
        return (Vector3.Lerp(a.Position, b.Position, way), Quaternion.Slerp(a.Rotation, b.Rotation, Math.Min(1, way)));
    }
}
