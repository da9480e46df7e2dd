namespace LastOrders;

/// <summary>What others can ask him to do.</summary>
public partial class Bipedal
{
    private const float FadeToIdle = 0.4f; // seconds: fists that sink faster look like a cramp

    public virtual void startStand(bool isIdle)
    {
        isMoveing = false;
        if (controller!.currentStateID == (int)BipedalActions.stand_normal) return;
        controller.gotoState((int)BipedalActions.stand_normal, true, controller.stance);
        if (isIdle) animator!.CrossFadeFixed(currentAnimation = "Idle", FadeToIdle);
    }

    public virtual void startWalk(bool immediately) => StartMoving(BipedalActions.forward_walk, immediately);
    public virtual void startWalkBack(bool immediately) => StartMoving(BipedalActions.back_walk, immediately);
    public virtual void startRun(bool immediately) => StartMoving(BipedalActions.forward_run, immediately);

    public virtual void startDefenseStand(bool isCross)
    {
        if (isNetworked || controller!.currentStateID == (int)BipedalActions.stand_defense) return;
        isMoveing = false;
        ReleaseHands();
        controller.gotoState(BipedalActions.stand_defense, true);
        switchAnimation(defenseIdle != "" ? defenseIdle : "IdleDefense", (int)BipedalActions.stand_defense, isCross, 0, 0);
    }

    public virtual void startDefenseWalk(DefenseWalkDirection direction, bool isForce, bool isControlled) { }
    public virtual void startJump() => controller!.gotoState(BipedalActions.jump, true);
    public virtual void startForwardJump() => controller!.gotoState(BipedalActions.forward_jump, false);
    public virtual void startForwardSomersault() => controller!.gotoState(BipedalActions.forward_somersault, false);
    public virtual void startInWaterStand() { }
    public virtual void startInWaterSwiming() { }

    public void onEnterWater(SceneObject thing) => isInWater |= thing.Name == "pelvis";
    public void onExitWater(SceneObject thing) => isInWater &= thing.Name != "pelvis";

    /// <summary>Cross-faded over a fifth of the new clip, or at once.</summary>
    public virtual void switchAnimation(string state, int actionID, bool isCross, int layer, float normal)
    {
        currentAnimation = state;
        if (isCross) animator!.CrossFade(state, 0.2f, layer, normal);
        else animator!.Play(state, layer, normal);
    }

    /// <summary>The same, over a fifth of a second.</summary>
    public virtual void switchAnimationFixedFade(string state, int actionID, bool isCross, int layer, float normal)
    {
        currentAnimation = state;
        if (isCross) animator!.CrossFadeFixed(state, 0.2f, layer, normal);
        else animator!.Play(state, layer, normal);
    }

    private void StartMoving(BipedalActions state, bool immediately)
    {
        lookState = HeadLookState.none;
        ReleaseHands();
        controller!.gotoState(state, immediately);
    }
}
