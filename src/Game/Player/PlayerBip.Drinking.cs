namespace LastOrders;

/// <summary>What is poured over the face is drunk.</summary>
public partial class PlayerBip
{
    private const int Remembered = 3;

    /// <summary>The latest first. From one bottle one drinks once, until three others have been poured.</summary>
    public readonly List<SceneObject> recentDrinks = [];

    private PlayerDrinkManager? drinkManager;

    public PlayerDrinkManager MagicManager => drinkManager ??= Object.GetOrAdd<PlayerDrinkManager>();

    public bool isHaveThisDrinkObject(SceneObject obj) => recentDrinks.Contains(obj);
    public void MakeDrunk(SceneObject? drinks, bool isSelf) => MagicManager.ConsumeDrink(drinks, isSelf);

    public override void ResponsParticleCollision(CWRigidBody crb, SceneObject obj)
    {
        if (obj.Name.Contains("Fire_Extinguisher") || obj.Name.Contains("Vomit") || isNetworked) return;
        if (crb != controller?.head && crb != controller?.torso) return;
        if (isHaveThisDrinkObject(obj) || obj.Tag != "alcoholParticles") return;
        SoundManager.instance.OrNull()?.PlaySound(SoundManager.SoundType.Pouring, crb.Object, "Pouring");
        recentDrinks.Insert(0, obj);
        if (recentDrinks.Count > Remembered) recentDrinks.RemoveAt(Remembered);
        MagicManager.ConsumeDrink(obj, true);
        GameManager.instance.OrNull()?.playerMakeDrunkEvent(this);
    }
}
