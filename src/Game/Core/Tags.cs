namespace LastOrders;

/// <summary>What an object says that it is, by its tag, its name or its layer.</summary>
public static class Tags
{
    extension(SceneObject thing)
    {
        /// <summary>Any part of anybody, hands and feet included.</summary>
        public bool IsTrunk => thing.IsPlayerTrunk || thing.IsEnemyTrunk;

        public bool IsPlayerTrunk => thing.Tag.Contains("playerTrunk");
        public bool IsEnemyTrunk => thing.Tag.Contains("enemyTrunk");

        /// <summary>A player without forearms, hands, shins and feet.</summary>
        public bool IsPlayerCore => thing.Tag == "playerTrunk";

        /// <summary>A patron without forearms, hands, shins and feet.</summary>
        public bool IsEnemyCore => thing.Tag == "enemyTrunk";

        /// <summary>A thing that somebody can pick up or throw.</summary>
        public bool IsProp => thing.Layer == Layers.PropsLayer;

        /// <summary>What one stands on: floors, streets, roofs.</summary>
        public bool IsGround => thing.Tag == "ground";

        /// <summary>Where a hand closes round a thing, or round somebody.</summary>
        public bool IsGrabPoint => thing.Name.Contains(GrabbableEntity.GrabPointName);

        // What comes out of nozzles, bottles and mouths.

        public bool IsWater => thing.Name.Contains("Water");
        public bool IsVomit => thing.Name.Contains("Vomit");
        public bool IsExtinguisher => thing.Name.Contains("Fire_Extinguisher");

        /// <summary>Hurts nobody, but nobody keeps calm in it.</summary>
        public bool IsIrritant => thing.Tag is "ReactionCausingParticle" or "PepperSpray";
    }
}
