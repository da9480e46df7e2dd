using LastOrders.Content;

namespace LastOrders.Tests;

public sealed class SchemaTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void TheVocabularyIsComplete()
    {
        var all = ConduitNetworkInternal_User.All;
        Assert.Equal([.. Enumerable.Range(1, 99), 106, 107, 108, 109, 110, 111, 112, 113, 114, 115, 116, 103, 100, 104, 102, 101, 105], all.Select(type => type.TypeId));
        Assert.Equal(all.Length, all.Select(type => type.TypeKey).Distinct().Count());
        Assert.All(all.OfType<StateMeta>(), static state => Assert.IsAssignableFrom(state.TypeObject, state.Create()));
        var events = all.OfType<EventMeta>().ToList();
        Assert.Equal(81, events.Count(e => e.GlobalRight != GlobalRight.Nobody));
        Assert.Equal(46, events.Count(e => e.EntityRight != EntityRight.Nobody));
        Assert.Equal((12 + 5, 5, 7), (events.Count(e => e.GlobalRight == GlobalRight.Host), events.Count(e => e.GlobalRight == GlobalRight.Guest),
            events.Count(e => e.EntityRight == EntityRight.Owner)));
        Assert.Equal("E6A10B35767B3E489E72073CBB85DCF6", Convert.ToHexString(EnemyObject_Meta.Instance.TypeKey.ToByteArray()));
    }

    [Fact]
    public void EverySceneKeepsItsNumber()
    {
        Assert.Equal((12, "ItemTestScene"), (SceneTable.GetSceneIndex("SP_PC_WallMart"), SceneTable.GetSceneName(16)));
        Assert.Throws<KeyNotFoundException>(static () => SceneTable.GetSceneIndex("SP_Zoo"));
    }

    [Theory]
    [InlineData(PeerRole.None, false, false)]
    [InlineData(PeerRole.Host, true, false)]
    [InlineData(PeerRole.Guest, false, true)]
    public void OnlyWhoMayRaisesAnEvent(PeerRole role, bool finish, bool score)
    {
        Conduit.Role = role;
        Assert.Equal(finish, Works(() => GameFinishEvent.Create(GlobalTargets.AllClients)));
        Assert.Equal(score, Works(() => AddHitScore.Create(GlobalTargets.OnlyServer)));
        Assert.True(Works(() => GameEndEvent.Create()));

        // Whoever acts needn't know who he is: what he may not say isn't sent.
        List<string> sent = [];
        Conduit.Sent = one => sent.Add(one.Meta.Name);
        GameFinishEvent.Post(GlobalTargets.AllClients, 0);
        AddHitScore.Post(GlobalTargets.OnlyServer);
        SwitchAnimation.Post(null, "", 0, false, 0, 0, 0, default, false);
        Assert.Equal([.. finish ? ["GameFinishEvent"] : Array.Empty<string>(), .. score ? ["AddHitScore"] : Array.Empty<string>()], sent);
    }

    [Fact]
    public void AnEventAboutAnEntityNeedsOneThatIsAttachedAndSometimesOwned()
    {
        var entity = new ConduitEntity();
        _ = new SceneObject("Otis", entity);
        Assert.Throws<ArgumentNullException>(() => SwitchAnimation.Create(null));
        Assert.Contains("not attached", Assert.Throws<InvalidOperationException>(() => SwitchAnimation.Create(entity)).Message);
        (entity.IsAttached, entity.IsOwner) = (true, false);
        Assert.Contains("Otis", Assert.Throws<InvalidOperationException>(() => SwitchAnimation.Create(entity)).Message);
        Assert.Equal(Reliability.Unreliable, StartPunch.Create(entity).Reliability);
    }

    [Fact]
    public void ValuesComeOutAsTheyWentInAndThePoolForgetsThem()
    {
        var hurt = EnemyStartHurt.Create();
        (hurt.bodyName, hurt.damage, hurt.force) = ("lLowerArm", 20.5f, new Vector3(1, 2, 3));
        Assert.Equal(("lLowerArm", 20.5f, new Vector3(1, 2, 3)), (hurt.bodyName, hurt.damage, hurt.force));
        hurt.Send();
        Assert.Same(hurt, EnemyStartHurt.Create());
        Assert.Null(hurt.bodyName);

        var found = DiscoveryFoundEvent.Create();
        found.discoveryID = 5;
        Assert.Equal("[DiscoveryFoundEvent discoveryID=5]", found.ToString());
        Assert.Equal("[AddKOScore]", new AddKOScore().ToString());
    }

    [Fact]
    public void AStateMarksWhatChanged()
    {
        var patron = new EnemyObject { life = 12 };
        Assert.Equal(1u << 4, patron.Changed);
        patron.Changed = 0;
        patron.life = 12;
        Assert.Equal(0u, patron.Changed);
    }

    [Fact]
    public void AListenerHearsWhatItOverrides()
    {
        var ear = new Ear();
        GameEndEvent_Meta.Instance.Dispatch(new GameEndEvent(), ear);
        DestructibleObjectBreak_Meta.Instance.Dispatch(new DestructibleObjectBreak(), ear);
        Assert.Equal(1, ear.Ends);
    }

    private static bool Works(Action raise)
    {
        try { raise(); return true; }
        catch (InvalidOperationException) { return false; }
    }

    private sealed class Ear : GlobalEventListener
    {
        public int Ends;
        public override void OnEvent(GameEndEvent received) => Ends++;
    }
}
