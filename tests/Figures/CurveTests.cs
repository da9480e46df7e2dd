namespace LastOrders.Tests;

/// <summary>What is written into a controller state is done by the muscles of whoever is in it.</summary>
public sealed class CurveTests
{
    private const BipedalActions Own = BipedalActions.climb_up; // nobody uses it

    private static SimBodyConState Enter(PracticeFigure who, Action<SimBodyConState> write)
    {
        var state = who.controller!.statesData!.getState((int)Own)!;
        write(state);
        SimBodyData.resolveJoints(state);
        who.controller.gotoState(Own, true);
        return state;
    }

    [Fact]
    public void ACurveBendsHisBackAndFadesAway()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        float upright = Lean();
        Enter(otis, static state =>
        {
            var bow = new TrajectoryComponent();
            bow.baseTraj.addKnot(0, -30); // around his left: forwards is negative
            state.getTrajectory("pelvis_waist")!.components.Add(bow);
        });
        ring.Run(1);
        Assert.InRange(MathF.Abs(Lean() - upright), 20, 40);
        otis.controller!.gotoState(BipedalActions.stand_normal, true);
        ring.Run(1.5f);
        Assert.Equal(upright, Lean(), 4f);

        float Lean() => MathLib.Angle(otis.controller!.torso.getWorldCoordinatesVector(Vector3.UnitY), otis.animator!.Object.Forward);
    }

    [Fact]
    public void AStateCanAskForAHand()
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        var place = new Vector3(0.5f, 0.6f, 1.2f); // before his chest
        Enter(otis, state =>
        {
            state.swingHandIK = new LimbIKPosition { noReverseStance = true };
            state.swingHandIK.baseTraj.addKnot(0, place);
        });
        ring.Run(1);
        Assert.True(Vector3.Distance(otis.animator!.Bone("rHand").Position, otis.controller!.torso.getWorldCoordinatesPoint(place)) < 0.3f);
    }

    /// <summary>However weak everything else is in that state.</summary>
    [Theory]
    [InlineData("foot")]
    [InlineData("head")]
    [InlineData("torso")]
    [InlineData("shoulder")]
    public void WhatAStateAsksForHasTheStrengthToGetThere(string asked)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        Enter(otis, state =>
        {
            foreach (var joint in state.sTraj) joint.jointKp = 100;
            var limb = new LimbIKPosition { noReverseStance = true };
            limb.baseTraj.addKnot(0, asked == "foot" ? new(0.3f, -1.6f, 1.2f) : new(0.4f, 1.2f, 0.8f));
            if (asked == "foot") state.swingFootIK = limb;
            else if (asked == "head") state.headIK = limb;
            else if (asked == "torso") state.torsoIK = limb;
            else state.swingShoulderIK = limb;
        });
        ring.Run(0.5f);
        var body = otis.controller!;
        bool isLeft = body.rightKnee.muscle!.MuscleWeight < body.leftKnee.muscle!.MuscleWeight;
        foreach (var joint in asked != "foot" ? new[] { body.waist, body.chest } : isLeft ? [body.leftHip, body.leftKnee] : [body.rightHip, body.rightKnee])
            Assert.Equal(0.5f, joint.muscle!.MuscleWeight, 2);
        Assert.InRange(body.rightElbow.muscle!.MuscleWeight, 0, 0.1f);
    }

    /// <summary>Such a curve is written once, for the left foot.</summary>
    [Theory]
    [InlineData(SimGlobals.LEFT_STANCE, 1)]
    [InlineData(SimGlobals.RIGHT_STANCE, -1)]
    public void OnTheOtherFootHeLeansToTheOtherSide(int stance, int side)
    {
        using var ring = new Ring();
        var otis = ring.Enter();
        ring.Run(1);
        var body = otis.controller!;
        foreach (var state in body.statesData!.states)
        {
            state.setStance(stance);
            state.belenceError = 2; // or he steps, and stands on the other one
            (state.dTrajX = new()).addKnot(0, 0.3f);
        }
        Ring.Strike(otis, 0, 40);
        ring.Run(1);
        Assert.False(otis.IsHeld());
        float aside = body.comPosition.X - (otis.Sole(true) + otis.Sole(false)).X / 2;
        Assert.InRange(aside * side, 0.05f, 0.4f);
    }
}
