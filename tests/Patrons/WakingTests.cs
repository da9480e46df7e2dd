using LastOrders.Content;

namespace LastOrders.Tests;

/// <summary>Whoever stands about half asleep is woken by what swings or falls onto him, and has no say where water and air take him.</summary>
public sealed class WakingTests
{
    [Fact]
    public void ASwingDoorWakesWhomItHits()
    {
        using var night = Night.In(GameScene.SaloonBar);
        night.Run(3);
        var (patron, room) = (night.Manager.currentAliveEnemies[0], night.Manager.boundFightArea!);
        night.Manager.transferPlayerPosition(room.Position with { Y = GameGlobeData.planeLevel }, room.Rotation, true); // beside him he would step back
        patron.strolls = false;
        patron.SetCharacterSpotRepositionFallBack(false);
        patron.agent!.Warp(new(-15.6f, 0, 1.3f));
        night.Run(0.5);
        patron.SetMarionetteActivated(false, false);
        night.Run(0.5);
        Assert.False(patron.Object.IsActive, "he is awake already");
        Scenes.Find("part.door.left")!.Get<RigidBody>()!.AngularVelocity = new(0, -12, 0);
        night.RunUntil(() => patron.Object.IsActive, within: 2);
    }

    [Fact]
    public void AFallingBoardWakesWhomItHits()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(3);
        var patron = night.Manager.currentAliveEnemies.First(static one => !one.Object.IsActive);
        var board = Scenes.Find("part.stall.roof0")!.Get<RigidBody>()!;
        board.Teleport(patron.animator!.Object.Position + Vector3.UnitY * 8, Quaternion.Identity);
        (board.IsKinematic, board.Velocity) = (false, new(0, -5, 0));
        night.RunUntil(() => patron.Object.IsActive, within: 2);
    }

    /// <summary>He would stare after the player all evening.</summary>
    [Fact]
    public void WhoeverIsLeftAloneWhileHeIsBusyGoesBackToHisEvening()
    {
        using var night = Night.In(GameScene.ModernBar, seed: 7);
        night.Run(3);
        var patron = night.Manager.currentAliveEnemies[0];
        patron.strolls = false;
        night.Manager.transferPlayerPosition(patron.animator!.Object.Position.AddZ(3), Quaternion.Identity, movePuppet: true);
        night.RunUntil(() => patron.getTargetArea() == ColliderArea.nearArea, within: 2);
        night.Run(1);
        patron.PlayReaction(new SimpleReactionData { AnimationName = "Cheer", AnimationDuration = 3, startCombat = false, combatOnEnd = false });
        night.Manager.transferPlayerPosition(new(-12, 0, -6), Quaternion.Identity, movePuppet: true);
        night.RunUntil(() => !patron.Object.IsActive, within: 10);
        Assert.NotEqual(ColliderArea.nearArea, patron.getTargetArea());
    }

    /// <summary>Only his picture moves then.</summary>
    [Fact]
    public void WhatSticksToSomebodyGoesAlongWhileHeIsHalfAsleep()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(3);
        var patron = night.Manager.currentAliveEnemies.Single(static one => one.realName == "Greta");
        patron.strolls = false;
        patron.WakeUp();
        night.Run(0.5);
        var (limb, seen) = (patron.getBodyByName("head")!.Object, patron.animator!.Bone("head"));
        var note = Thrown.StickyNote.Make(limb.Position + Vector3.UnitY * 0.6f, Quaternion.Identity);
        note.Get<Clinging>()!.StickTo(limb);
        night.Run(0.1);
        var place = seen.ToLocal(note.Position);
        patron.SetMarionetteActivated(false, false);
        Assert.False(patron.Object.IsActive, "she is awake");
        patron.animator.Object.Position += Vector3.UnitX;
        night.Run(0.1);
        Assert.False(patron.Object.IsActive, "she woke up");
        Assert.True(note.Get<Clinging>()!.IsStuck, "it fell off");
        Assert.InRange(Vector3.Distance(note.Position, seen.ToWorld(place)), 0, 0.1f);
    }

    /// <summary>It swings too high for anybody, until a chair tears it down.</summary>
    [Fact]
    public void TheSignAboveTheBarsDoorWakesWhomItFallsOn()
    {
        using var night = Night.In(GameScene.AlleyBar);
        night.Run(3);
        var sign = Scenes.Find("part.sign.bar")!;
        var patron = night.Manager.currentAliveEnemies.Single(static one => one.realName == "Greta");
        patron.strolls = false;
        patron.SetCharacterSpotRepositionFallBack(false);
        patron.agent!.Warp(new(sign.Position.X + 1.3f, 0, 0));
        night.Run(0.5);
        patron.SetMarionetteActivated(false, false);
        night.Run(4);
        Assert.False(patron.Object.IsActive, "he is awake already");
        Assert.True(sign.Position.Y > 7, "it falls by itself");
        var chair = Furniture.Chair.Make(sign.Position + new Vector3(4, 1.2f, 0), Quaternion.Identity);
        chair.Get<RigidBody>()!.Velocity = new(-22, 0, 0);
        night.RunUntil(() => patron.Object.IsActive, within: 3);
        Assert.True(sign.Position.Y < 7);
    }

    /// <summary>The pool takes him over the roof's edge, the vent throws him out.</summary>
    [Theory, InlineData(GameScene.RooftopBar), InlineData(GameScene.AlleyBar)]
    public void NobodysLegsPullHimOutOfPoolOrVent(GameScene scene)
    {
        using var night = Night.In(scene);
        night.Run(3);
        var patron = night.Manager.currentAliveEnemies[0];
        var area = Scenes.Find<DisableAgent>()!.Get<Collider>()!.Bounds;
        patron.WakeUp();
        patron.FallDown();
        patron.setRootPosition(area.Center, Quaternion.Identity);
        night.RunUntil(() => !patron.agent!.Enabled, within: 3);
        night.RunUntil(() => scene == GameScene.RooftopBar ? patron.isDead : patron is { isFallDown: false, agent.Enabled: true }, within: 30);
    }
}
