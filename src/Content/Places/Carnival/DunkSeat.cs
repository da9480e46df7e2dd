using static LastOrders.ItemComponent.ActivationEventType;

namespace LastOrders.Content;

/// <summary>Above the pit of balls somebody sits and says what he thinks of people. Whoever hits the disc, or him, ends that.</summary>
internal static class DunkSeat
{
    private const float ToFeet = 1.32f; // units from the board to where a chair's floor would be
    private const float Behind = 0.8f;  // the middle of the pit: he falls into it, and not onto its rim

    private static readonly SimpleReactionData Heckling =
        new() { name = "Heckling", AnimationName = "SitHeckle", crossFade = false, startCombat = false, combatOnEnd = false };

    /// <summary>His blows are told to the seat.</summary>
    public static void Tell(EnemyBip loudmouth) => loudmouth.EnemyEvents = [loudmouth.OnStartHurt];

    /// <param name="patron">His number.</param>
    public static SceneObject Over(SceneObject pit, int patron)
    {
        var seat = Model.Load("things/DunkSeat.glb").Build();
        seat.SetPose((pit.Position + Vector3.UnitX * Behind) with { Y = 0 }, Rotations.Facing(Vector3.UnitX));
        foreach (var post in seat.GetAllBelow<BoxCollider>())
        {
            post.Object.Layer = Layers.Scene;
            if (post.Bounds.Min.Y < 1)
                seat.Add(new SceneObject("base", new NavObstacle { Radius = 0.4f }) { LocalPosition = post.Object.LocalPosition with { Y = 0 } });
        }
        seat.Add(new RigidBody { IsKinematic = true });
        seat.Add(new BaseItem { canBeDestroyedOffCamera = false });

        var (board, disc, place) = (seat.Child("part.seat")!, seat.Child("part.disc")!, seat.Child("marker.sit")!);
        place.LocalPosition -= Vector3.UnitY * ToFeet;
        Aim(disc);
        const ItemComponent.ActivationEventType falls = OnCustomActionOne, calls = OnCustomActionTwo, speaks = OnCustomActionThree;
        disc.Add(new CollisionDetectionComponent
        {
            activationEventList = [OnStart], useVelocityOfColliderAgent = true, minimumCollisionVelocity = 4,
            customActivationEventTypeOnEnter = falls,
        });
        board.Add(Swing(falls, degrees: -82, seconds: 0.16f));
        disc.Add(Swing(falls, degrees: -70, seconds: 0.12f));
        seat.Add(new NPCControllerComponent
        {
            npcID = patron, snapPoint = place, reactionDatum = [Heckling], activationEventList = [OnStart], deactivationEventList = [falls],
        });
        seat.Add(new NPCEventReceiverComponent { npcID = patron, maxCalls = 1, eventToCall = falls, activationEventList = [OnStart] });

        // As long as he sits there, he has something to say every now and then.
        seat.Add(new LoopComponent
        {
            activationEventList = [OnStart], deactivationEventList = [falls], loopDelayToActive = 9, loopDelayToDeactivate = 5,
            onFinishActivationEventList = [calls],
        });
        seat.Add(new NPCEventReceiverComponent { npcID = patron, useEnemyEvents = false, eventToCall = speaks, activationEventList = [calls] });
        var mouth = seat.Add(new NPCExpressionComponent
        {
            activationEventList = [speaks], callDialogue = true, dialogType = DialogType.Taunts, overrideEmotional = true,
            emotionType = EmotionType.MildAmusement,
        });
        // about others, then about himself
        mouth.activateEvents.Add(() => mouth.dialogType = mouth.dialogType == DialogType.Taunts ? DialogType.Casual : DialogType.Taunts);
        seat.Add(Sound(disc, Sounds.MetalKnocks, falls));
        seat.Add(Sound(board, [Sounds.Cheer], falls));
        return seat;
    }

    /// <summary>Fists and throws find it.</summary>
    private static void Aim(SceneObject disc)
    {
        const float Up = 1.26f, Radius = 0.72f;
        disc.Layer = Layers.PropsLayer;
        disc.Add(new BoxCollider { Size = new(Radius * 1.8f, Radius * 1.8f, 0.12f), Center = new(0, Up, 0) });
        disc.Add(new RigidBody { IsKinematic = true });
        disc.Add(new StrikeTarget { middle = new(0, Up, 0), radius = Radius });
        disc.Add(new SceneObject("middle", new ThrowRing { above = 0.3f }) { LocalPosition = new(0, Up, 0) });
    }

    private static RotateAnimationByCurveComponent Swing(ItemComponent.ActivationEventType when, float degrees, float seconds) =>
        new() { activationEventList = [when], timeScaleMovement = seconds, doOnce = true, xAxis = way => way * way * degrees };

    private static SoundEffectComponent Sound(SceneObject from, AudioClip[] clips, ItemComponent.ActivationEventType when) =>
        new()
        {
            activationEventList = [when], clips = clips, playOnce = true, audioSource = from.Add(new SceneObject("sound"))
            .Add(new AudioSource { SpatialBlend = 1, MinDistance = 8 })
        };
}
