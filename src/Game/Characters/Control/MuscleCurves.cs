/*
 * Turns the curves of the present state into joint turns, spring strengths and forces on segments.
 * Update gathers in wished what the curves, the spine and the behaviour's bends ask for, then Show
 * lets shown run after it and hands the result to the JointTurns. Push takes the state that the
 * last Update left in playing, so Update has to run first. Both arrays follow
 * SimBodyData.bipBodies, with the root at 0 and joint j at j + 1.
 */
namespace LastOrders;

/// <summary>Plays what the present state has written for joints, limbs and segments, on top of the movement. A state without curves changes nobody.</summary>
public sealed class MuscleCurves(IKVMCController body, JointTurns bender)
{
    private const float Fade = 0.13f; // seconds in which two thirds of a change are there
    /// <summary>
    /// Used squared against W, the cosine of half the angle: 1 − 0.000004 is a turn of about a
    /// third of a degree.
    /// </summary>
    private const float Nothing = 0.002f;

    private readonly JointTurns.Turn[] shown = [.. Enumerable.Repeat(new JointTurns.Turn(Quaternion.Identity), SimBodyData.bipBodies.Length)];
    private readonly JointTurns.Turn[] wished = new JointTurns.Turn[SimBodyData.bipBodies.Length];
    private SimBodyConState? playing;
    private bool isStill = true;

    /// <summary>In each frame.</summary>
    /// <param name="follows">He follows his clip: nothing else lets the state's time pass.</param>
    public void Update(bool follows)
    {
        var state = body.currentState is { HasCurves: true } one ? one : null;
        if (playing is not null && state != playing) body.ReleaseLimbs();
        playing = state;
        // Without isStill the work would stop as soon as a state goes, and its last turns would
        // stay instead of fading out.
        if (state is null && isStill && !body.IsSpineAsked && body.behaviour is not { bends.Count: > 0 }) return;
        // A Delta of 0.02 in a state of 0.5 s adds 0.04. The floor of 0.05 keeps a stateTime of 0
        // from dividing by zero.
        if (state is not null && follows) body.phi = (body.phi + Time.Delta / MathF.Max(0.05f, state.stateTime)) % 1;

        Array.Fill(wished, new(Quaternion.Identity));
        body.qRootD = Quaternion.Identity;
        if (state is not null) Read(state);
        // Has to follow Read, which replaces whole entries and would wipe out the spine's turn.
        foreach (string joint in (ReadOnlySpan<string>)["waist", "torso"])
        {
            int at = SimBodyData.getBodyIndex(joint);
            wished[at] = wished[at] with { By = body.SpineTurn * wished[at].By };
        }
        if (body.behaviour is { bends: { Count: > 0 } bends })
            for (int i = 0; i < bends.Count; i++) // to walk through it would leave garbage
            {
                var (at, degrees) = (bends.GetKeyAtIndex(i), bends.GetValueAtIndex(i));
                wished[at] = wished[at] with
                {
                    By = Rotations.Around(body.character.localUpAxis, degrees.Z) * Rotations.Around(body.character.localFrontAxis, degrees.Y)
                        * Rotations.Around(body.character.localLeftAxis, degrees.X) * wished[at].By,
                };
            }
        Show();
    }

    private void Read(SimBodyConState state)
    {
        foreach (var way in state.sTraj)
        {
            int index = way.getJointIndex(body.stance, body.isLeftReverseStance);
            var joint = index < 0 ? null : body.character.joints[index];
            // Comes before the check for components, so a way may change a joint's strength
            // without turning it.
            if (way.strengthTraj.getKnotCount() > 0) joint?.setSpring(way.jointKp * way.evaluateStrength(body.phi));
            if (way.components.Count == 0) continue;
            var turn = way.evaluateTrajectory(body, null, body.stance, body.phi, body.d, body.v, bareTrajectory: false);
            wished[index + 1] = new(turn, way.relToCharFrame, way.coverRotation);
            if (index < 0) body.qRootD = turn; // his balance holds him so
        }
        body.evaluateArmIKPosition();
        body.evaluateLegIKPosition();
        body.evaluateShoulderIKPosition();
        body.evaluateHeadIKPosition();
        body.evaluateTorsoIKPosition();
    }

    private void Show()
    {
        // Exponential, so the pace doesn't hang on the frame rate: one Delta of 0.13 closes 63 %
        // of the gap, and so do two of 0.065.
        float way = 1 - MathF.Exp(-Time.Delta / Fade);
        isStill = true;
        bender.Clear();
        for (int i = 0; i < shown.Length; i++)
        {
            // Only By fades; the wish's other settings hold at once.
            shown[i] = wished[i] with { By = Quaternion.Slerp(shown[i].By, wished[i].By, way) };
            // W near −1 is no turn either, hence Abs. A wish that Covers is handed on even then.
            if (MathF.Abs(shown[i].By.W) > 1 - Nothing * Nothing && !wished[i].Covers) continue;
            isStill = false;
            bender.Set(SimBodyData.bipBodies[i], shown[i]);
        }
    }

    /// <summary>Before each step: pushes act on palms and soles, in the space of the way he faces.</summary>
    public void Push()
    {
        if (playing is not { sExternalForces.Count: > 0 } state) return;
        foreach (var push in state.sExternalForces)
        {
            int index = body.stance == SimGlobals.LEFT_STANCE ? push.leftStanceARBIndex : push.rightStanceARBIndex;
            if (index < 0 || body.character.getARBByName(SimBodyData.bipBodies[index]) is not { body: { } segment } part) continue;
            float At(GenericTrajectory<float> curve) => curve.evaluate_catmull_rom(body.phi);
            segment.AddForceAt(Vector3.Transform(new(At(push.forceX), At(push.forceY), At(push.forceZ)), body.currentHeading), part.getWorldBottomPosition());
            segment.AddTorque(Vector3.Transform(new(At(push.torqueX), At(push.torqueY), At(push.torqueZ)), body.currentHeading));
        }
    }
}
