namespace LastOrders.Content;

/// <summary>What a person is heard by when he says nothing: his steps, and the air around a fast fist.</summary>
internal static class BodySounds
{
    private const float FastFist = 11;   // walking hands stay below
    private const float AnkleHeight = 0.33f;

    public static void AddSteps(Animator walker, float volume)
    {
        _ = Floor.StepsOn(Surface.Default); // all floors get their sounds while the place is built, instead of at the first step
        foreach (string foot in new[] { "lFoot", "rFoot" })
        {
            var source = new AudioSource { SpatialBlend = 1, MinDistance = 4, MaxDistance = 60, Volume = volume };
            walker.Bone(foot).Add(new SceneObject("Step", source,
                new FootEffectController
                {
                    audioSource = source, soundsOn = Floor.StepsOn, distanceToGround = AnkleHeight, pitchRandom = 0.08f,
                    floor = walker.Object.Get<FloorIK>(),
                }));
        }
    }

    public static void AddSwing(RigidBody hand) =>
        hand.Object.Add(new ObjectMovementShakeSounds { sounds = Sounds.Swings, minimumSwingForce = FastFist, shakeSoundVolume = 0.8f });
}
