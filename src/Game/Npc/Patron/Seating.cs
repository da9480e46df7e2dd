namespace LastOrders;

/// <summary>
/// Lets a patron sit while he hangs out, on a stool or chair that really stands there: it goes over when he jumps up, and when it is
/// taken from under him he falls. Without one he stands.
/// </summary>
public sealed class Seating : Component
{
    private const float Near = 2;       // units from his place: so far he pulls it up
    private const float Behind = 0.25f; // from the middle of the seat to where he would stand
    private const float StepsUp = 1.4f; // units from it: there he turns round
    private const float SitDownSeconds = 0.6f;
    private const float Pace = 4.5f;    // units a second, along the seat
    private const float Close = 0.4f;   // units: from there he only has to sit down
    private const string Walk = "Walk";
    private const float Push = 4;       // units a second

    public required EnemyBip enemy;

    /// <summary>What he does on a seat, and what he does without one.</summary>
    public required string sits, stands;

    private Perch? seat;
    private float nextLook;
    private bool isComing;

    public bool IsSitting => seat.Exists();

    /// <summary>Of the seat, when he sits.</summary>
    private Vector3 Home => enemy.OriginalPosition - Vector3.Transform(Vector3.UnitZ, enemy.OriginalRotation) * Behind;

    private SceneObject Walker => enemy.animator!.Object;
    private bool ShowsIt => Movements.All.Find(enemy.animator!.State) is { Seat.Length: > 0 } || (isComing && enemy.animator!.State == Walk);

    /// <summary>He has come to his place, and sits down if he can.</summary>
    /// <returns>The clip in which he stays.</returns>
    public string Settle()
    {
        if (!enemy.isInSpot()) return stands;
        if (seat.Exists()) return sits;
        if (FindSeat(enemy.OriginalPosition) is not { } free)
        {
            if (enemy is { characterIsReady: true, isNetworked: false }) Walker.Get<Extra>()?.HaveEnough(); // and a new chair finds its place free
            return stands;
        }
        var place = Home;
        Take(free, place);
        if (!enemy.characterIsReady)
        {
            free.Object.SetPose(place, enemy.OriginalRotation); // he has been there all evening
            return sits;
        }
        isComing = Left.Length() > Close;
        Run(SitDownOn(free.Object, place));
        return isComing ? Walk : sits;
    }

    private Vector3 Left => (enemy.OriginalPosition - Walker.Position) with { Y = 0 };

    /// <summary>Goes round it, pulls it up and gets onto it.</summary>
    private IEnumerator<Wait> SitDownOn(SceneObject thing, Vector3 place)
    {
        if (isComing)
        {
            for (; IsSitting && Left.Length() > Close; Walker.Position += Vector3.Normalize(Left) * Math.Min(Pace * Time.Delta, Left.Length()))
            {
                Walker.Rotation = Yaw.Turn(Yaw.Of(Left));
                yield return Wait.Frame;
            }
            isComing = false;
            if (!IsSitting) yield break;
            enemy.IdleAs(sits);
        }
        var (here, facing, there, turn) = (Walker.Position, Walker.Rotation, thing.Position, thing.Rotation);
        for (float began = Time.Now; Time.Now < began + SitDownSeconds && IsSitting;)
        {
            float way = Eases.InOutSine((Time.Now - began) / SitDownSeconds);
            Walker.SetPose(Vector3.Lerp(here, enemy.OriginalPosition, way), Quaternion.Slerp(facing, enemy.OriginalRotation, Math.Min(1, way * 2)));
            thing.SetPose(Vector3.Lerp(there, place, way), Quaternion.Slerp(turn, enemy.OriginalRotation, way));
            yield return Wait.Frame;
        }
        if (IsSitting) Walker.SetPose(enemy.OriginalPosition, enemy.OriginalRotation);
    }

    /// <summary>Where he comes to when he goes to his place: beside the seat or behind it, never through the table.</summary>
    public Vector3 Beside
    {
        get
        {
            var (free, best) = (enemy.OriginalPosition, float.MaxValue);
            foreach (float degrees in (ReadOnlySpan<float>)[90, 135, 180, -135, -90])
            {
                var aside = Yaw.Turn(float.DegreesToRadians(degrees)) * enemy.OriginalRotation;
                var place = Home + Vector3.Transform(Vector3.UnitZ, aside) * StepsUp;
                float way = Vector3.Distance(place, Walker.Position);
                if (way < best && NavMesh.RoomAt(place) >= NavMesh.Person) (free, best) = (place, way);
            }
            return free;
        }
    }

    protected override void OnLateFrame()
    {
        if (seat is null && ShowsIt)
        {
            if (!enemy.isNetworked) NoticeThatItIsGone();
            else if (Time.Now > nextLook) FollowHost();
        }
        if (seat is null) return;
        if (!ShowsIt) Leave(enemy.isNetworked ? default : Walker.Forward * -Push);
        else if (!enemy.isNetworked && seat.IsLost) Fall();
    }

    /// <summary>He jumped up for a moment, his seat went over, and now he would go on as before: on nothing.</summary>
    private void NoticeThatItIsGone()
    {
        if (enemy.IsUndisturbed) enemy.IdleAs(Settle());
    }

    /// <summary>A copy sits on the copy of the same thing.</summary>
    private void FollowHost()
    {
        nextLook = Time.Now + 1;
        if (FindSeat(Walker.Position) is { } his) Take(his, his.Object.Position);
    }

    private void Take(Perch free, Vector3 place)
    {
        seat = free;
        seat.Bear(enemy, place);
        enemy.marionette!.IsSeated = true;
    }

    private void Leave(Vector3 push)
    {
        seat!.LetGo(push);
        seat = null;
        enemy.marionette!.IsSeated = false;
    }

    private Perch? FindSeat(Vector3 here)
    {
        string? kind = Movements.All.Find(sits)?.Seat;
        return Scenes.FindAll<Perch>().Where(s => s.IsFree && s.kind.ToString() == kind && Vector3.Distance(s.Object.Position, here) < Near)
            .MinBy(s => Vector3.DistanceSquared(s.Object.Position, here));
    }

    private void Fall()
    {
        var taker = seat!.Taker;
        bool isAccident = !taker.Exists() && !seat.IsKicked;
        Leave(push: default);
        enemy.WakeUp();
        if (taker.Exists()) enemy.SetTargetPlayer(taker);
        enemy.ScenarioHitFallDown(null, isAccident);
    }
}
