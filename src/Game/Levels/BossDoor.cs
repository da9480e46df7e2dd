namespace LastOrders;

/// <summary>Somebody behind it wants to come out. It knocks and smokes once he is announced, and bursts when the player walks up to it.</summary>
[Heeds(Layers.PlayerRole, Layers.Hands)]
public sealed class BossDoor : Component
{
    public SceneObject? oldDoor, fragmented_door;

    /// <summary>What hangs above it, and is pushed up afterwards.</summary>
    public SceneObject? doorBossTR;

    public float doorBossTRRaiseDistance = 0.14f;

    /// <summary>Puffs while he knocks; the other two when it bursts.</summary>
    public ParticleSystem[] smoke = [];

    /// <summary>Seconds from one knock to the next.</summary>
    public float minShakeInterval = 1, maxShakeInterval = 2.4f;

    public AudioClip? doorKnockSound, doorOpenSound;

    /// <summary>How much more often he knocks, and how much harder, when he hears somebody come.</summary>
    public float impatience = 3;

    private const float PushesIn = 6, Topples = 10, Shakes = 0.05f;
    private bool hasTriggered;
    private float haste = 1;

    protected override void OnStart()
    {
        BossManager.instance?.onBossAnticipation.Add(ShakeDoor);
        BossManager.instance?.onBossIntroStart.Add(Hurry);
    }

    protected override void OnDestroyed()
    {
        BossManager.instance.OrNull()?.onBossAnticipation.Remove(ShakeDoor);
        BossManager.instance.OrNull()?.onBossIntroStart.Remove(Hurry);
    }

    private void Hurry() => haste = impatience;

    public void ShakeDoor() => Run(ShakeDoorRoutine());

    /// <summary>A player who waited before the door already when the boss was called doesn't enter again.</summary>
    protected override void OnTriggerStay(Collider other) => OnTriggerEnter(other);

    protected override void OnTriggerEnter(Collider other)
    {
        if (hasTriggered || !other.Object.IsPlayerTrunk || GameManager.instance.OrNull()?.GameState != GameState.BossAnticipation) return;
        hasTriggered = true;
        OpenDoor();
    }

    public void OpenDoor()
    {
        StopAll();
        Run(OpenDoorRoutine());
    }

    private IEnumerator<Wait> ShakeDoorRoutine()
    {
        var voice = Get<AudioSource>()!;
        voice.Clip = doorKnockSound;
        var rest = oldDoor!.LocalPosition;
        while (true)
        {
            yield return Wait.Seconds(Whim.Range(minShakeInterval, maxShakeInterval) / haste);
            smoke[0].Play();
            voice.Play();
            Tween.Value(oldDoor, 1, 0, 0.3f, left => oldDoor.LocalPosition = rest + oldDoor.Forward * (Shakes * haste * left * MathF.Sin(left * 40)));
        }
    }

    private IEnumerator<Wait> OpenDoorRoutine()
    {
        var voice = Get<AudioSource>()!;
        voice.Clip = doorOpenSound;
        voice.Play();
        smoke[0].Stop();
        for (int i = 1; i < smoke.Length; i++) smoke[i].Play();
        Burst();
        yield return Wait.Seconds(2);
        BossManager.instance.OrNull()?.enableBoss();
        yield return Wait.Seconds(0.5f);
        if (!doorBossTR.Exists()) yield break;
        Tween.MoveLocal(doorBossTR, doorBossTR.LocalPosition + Vector3.UnitY * doorBossTRRaiseDistance, 2);
    }

    private void Burst()
    {
        var into = oldDoor!.Forward;
        oldDoor.SetActive(false);
        fragmented_door!.SetActive(true);
        foreach (var fragment in fragmented_door.Children.ToArray())
        {
            fragment.SetParent(null);
            if (fragment.Get<RigidBody>() is not { } body) continue;
            body.IsKinematic = false;
            body.Velocity = into * (PushesIn * Chance.Range(0.5f, 1.2f)) + Vector3.UnitY * Chance.Range(0, 3f);
            body.AngularVelocity = fragment.Right * (Topples * Chance.Range(0.3f, 1f));
        }
    }
}
