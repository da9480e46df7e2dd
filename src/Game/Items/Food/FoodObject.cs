namespace LastOrders;

/// <summary>What comes up again, by what went down.</summary>
public enum VomitType { Normal, HotDog }

/// <summary>What a player's mouth can eat for as long as it is held there.</summary>
public interface IEatable
{
    bool isBeingEaten { get; }

    /// <param name="manager">Of whoever eats it.</param>
    void OnEating(PlayerDrinkManager? manager);
    void OnEatStopped();
}

/// <summary>Is eaten bite by bite, and falls to pieces when somebody uses it as a club.</summary>
public class FoodObject : objectController, IEatable
{
    public const float Whole = 100;

    /// <summary>How much goes in a second, and what is left.</summary>
    public float eatSpeed = 20, foodAmount = Whole;

    /// <summary>Blows that it stands while it is held.</summary>
    public int hitPoints = 3;

    /// <summary>Crumbs: for every bite, and for every blow.</summary>
    public Template? eatParticles, smashParticles;
    public AudioClip? eatSound;

    private List<SceneObject> eatPhases = [];
    private int phase;

    /// <summary>The player here has bitten off something; so much is left.</summary>
    public event Action<float>? Bitten;

    public bool hasFinishedEating { get; private set; }
    public bool isBeingEaten { get; private set; }

    public bool IsFinished() => foodAmount <= 0;

    /// <summary>Of six things that may come of it, one of which is nothing.</summary>
    public virtual int GetRandomMagic() => Chance.Range(0, 6);

    /// <summary>To the last bite.</summary>
    protected virtual void OnEaten() { }

    protected override void Init()
    {
        base.Init();
        breakable = false;  // it doesn't mind falling down
        eatPhases = [.. Object.Children.Where(static c => c.Name == "whole" || c.Name.StartsWith("phase.", StringComparison.Ordinal))];
    }

    public void OnEating(PlayerDrinkManager? manager)
    {
        if (manager is null || hasFinishedEating || isBeingEaten) return;
        isBeingEaten = true;
        Run(Eat());
    }

    public void OnEatStopped() => isBeingEaten = false;

    /// <summary>Nothing is left for the hand to hold.</summary>
    public void OnFoodFinished()
    {
        (isBeingEaten, hasFinishedEating) = (false, true);
        EndGrab();
        Object.Destroy();
    }

    protected override void OnCollideWithEnemy(Contact contact)
    {
        base.OnCollideWithEnemy(contact);
        if (isGrabbed) LoseOneHealthPoint();
    }

    protected override void OnCollideWithAnythingExceptEnemyAndPlayer(Contact contact)
    {
        base.OnCollideWithAnythingExceptEnemyAndPlayer(contact);
        if (isGrabbed) LoseOneHealthPoint();
    }

    public void LoseOneHealthPoint()
    {
        Crumble(smashParticles);
        if (--hitPoints > 0 || hasFinishedEating) return;
        hasFinishedEating = true;
        if (Object.Has<ExploderObject>()) ExplodeActivate(null);
        else OnFoodFinished();
    }

    private IEnumerator<Wait> Eat()
    {
        while (isBeingEaten && !hasFinishedEating)
        {
            foodAmount -= Time.Delta * eatSpeed;
            if (IsFinished())
            {
                OnEaten();
                OnFoodFinished();
            }
            else if (ShowBite()) Bitten?.Invoke(foodAmount);
            yield return Wait.Frame;
        }
    }

    /// <summary>A friend eats it. Its last bite is his to tell.</summary>
    public void ShowLeft(float amount)
    {
        if (hasFinishedEating || !(amount < foodAmount)) return;
        foodAmount = Math.Max(amount, 1);
        ShowBite();
    }

    /// <summary>The mesh changes with every bite that it has one for.</summary>
    /// <returns>Whether this was one.</returns>
    private bool ShowBite()
    {
        int now = Math.Clamp((int)((Whole - foodAmount) * eatPhases.Count / Whole), 0, Math.Max(eatPhases.Count - 1, 0));
        if (now == phase) return false;
        eatPhases[phase].SetActive(false);
        eatPhases[phase = now].SetActive(true);
        Crumble(eatParticles);
        SoundManager.instance.OrNull()?.playSound(eatSound, Object.Position, 1);
        return true;
    }

    private void Crumble(Template? crumbs) => crumbs?.Make(Object.Position, Object.Rotation);
}

/// <summary>One in ten glitters. Whoever eats that one up, alone, has the magic of some potion, or of none.</summary>
public sealed class Donut : FoodObject
{
    private const float Glittering = 0.1f;

    public IReadOnlyList<MagicBase> magics = [];
    public Template? glitter;

    public bool Glitters { get; private set; }

    protected override void Init()
    {
        base.Init();
        if (!GameGlobeData.isNetwork && Chance.Range(0f, 1f) < Glittering) Glitter();
    }

    public void Glitter()
    {
        if (Glitters) return;
        Glitters = true;
        glitter?.Make(Object);
    }

    protected override void OnEaten()
    {
        if (Glitters && !GameGlobeData.isNetwork && magics.ElementAtOrDefault(GetRandomMagic()) is { } magic) magic.Begin();
    }
}
