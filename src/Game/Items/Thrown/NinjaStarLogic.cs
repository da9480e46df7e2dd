namespace LastOrders;

/// <summary>A few frames after it has left the hand it gets a boost, and sings as long as it is fast.</summary>
public sealed class NinjaStarLogic : Component
{
    private enum State { Resting, Held, Released, Flying }

    private const int FramesUntilBoost = 3;
    private const float Boost = 100, SlowestFlight = 0.5f;

    private objectController thing = null!;
    private RigidBody body = null!;
    private AudioSource? song;
    private State state;
    private int frames;

    protected override void OnStart()
    {
        thing = Get<objectController>()!;
        body = Get<RigidBody>()!;
        song = Get<AudioSource>();
    }

    protected override void OnFrame()
    {
        switch (state)
        {
            case State.Resting when thing.isGrabbed: state = State.Held; break;
            case State.Held when !thing.isGrabbed: (state, frames) = (State.Released, 0); break;
            case State.Released when ++frames > FramesUntilBoost:
                body.AddForce(body.Velocity * Boost);
                song?.Play();
                state = State.Flying;
                break;
            case State.Flying when thing.isGrabbed || body.IsKinematic || body.Velocity.Length() <= SlowestFlight:
                song?.Stop();
                state = State.Resting;
                break;
        }
    }
}
