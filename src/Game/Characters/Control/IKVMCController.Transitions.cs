namespace LastOrders;

/// <summary>What a new state brings for the balance. Wishes that others left with the planner go before it, once.</summary>
public sealed partial class IKVMCController
{
    private const float SpeedUpTime = 0.03f; // seconds

    /// <summary>Does nothing before the body has its planner.</summary>
    public override void transitionToState(int stateIndex, int startStance)
    {
        if (behaviour is not { } wish) return;
        base.transitionToState(stateIndex, startStance);
        if (currentState is not { } state) return;
        tempStandFootBasePosition = swingFootBasePosition;
        doubleStanceMode = wish.doubleStanceMode && state.doubleStanceMode;
        doIPBelence = wish.doIPBelence && state.doIPBelence;

        comOffsetSagittal = Given(wish.comOffsetSagittal, state.comOffsetSagittal);
        comOffsetCoronal = Given(wish.comOffsetCoronal, state.comOffsetCoronal);
        duration = Positive(wish.time, state.stateTime);
        belenceError = Positive(wish.belenceError, state.belenceError);
        float rate = 0;
        velDSagittal = SpeedUp(velDSagittal, Given(wish.velDSagittal, state.velSagittal), ref rate);
        velDCoronal = SpeedUp(velDCoronal, Given(wish.velDCoronal, state.velCoronal), ref rate);
        rootExternalTorqueKp = Positive(wish.rootExternalTorqueKp, state.rootExternalTorqueKp);
        rootExternalTorqueKd = Positive(wish.rootExternalTorqueKd, state.rootExternalTorqueKd);
        rootExternalForceKp = Positive(wish.rootExternalForceKp, state.rootExternalForceKp);
        rootExternalForceKd = Positive(wish.rootExternalForceKd, state.rootExternalForceKd);
        stepHeight = Positive(wish.stepHeight, state.stepHeight);
        swingStepLength = Given(wish.swingStepLength, state.swingStepLength);
        standStepLength = Given(wish.standStepLength, state.standStepLength);

        isComputeIPStep = MathF.Abs(swingStepLength) < 0.01f && MathF.Abs(standStepLength) < 0.01f;
        wish.requestSagittalStepWidth(state.sagittalStepWidth);
        wish.coronalStepWidth = Positive(wish.coronalWidth, state.coronalStepWidth);
        wish.Forget();
    }

    private static float Given(float wish, float own) => wish != 0 ? wish : own;
    private static float Positive(float wish, float own) => wish > 0 ? wish : own;

    /// <summary>Slowing down is immediate, speeding up goes smoothly.</summary>
    private static float SpeedUp(float now, float target, ref float rate)
    {
        if (MathF.Abs(target) <= MathF.Abs(now)) return target;
        float pull = 2 / SpeedUpTime, dt = Time.Delta, decay = MathF.Exp(-pull * dt), off = now - target;
        float push = (rate + pull * off) * dt;
        rate = (rate - pull * push) * decay;
        return target + (off + push) * decay;
    }
}
