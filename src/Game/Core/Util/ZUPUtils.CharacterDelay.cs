namespace LastOrders;

public static partial class ZUPUtils
{
    /// <summary>Keeps an effect away from a patron for a while. It takes itself off its owner's list when the time is up.</summary>
    public sealed class CharacterDelay
    {
        private EnemyBip? _enemyBip;

        public CharacterDelay(EnemyBip enemyBip, float delay, List<CharacterDelay> characterDelays, bool disableMaxVelocity)
        {
            _enemyBip = enemyBip;
            if (disableMaxVelocity) enemyBip.SetUseCwRigidbodiesVelocityLimit(false);
            GameManager.instance.OrNull()?.Run(MethodAfter(End, Wait.Seconds(delay)));

            void End()
            {
                characterDelays.Remove(this);
                if (disableMaxVelocity) _enemyBip.OrNull()?.SetUseCwRigidbodiesVelocityLimit(true);
                _enemyBip = null;
            }
        }

        public EnemyBip? GetEnemyBip() => _enemyBip;
    }

    public static bool HasEnemyBipInCharacterDelays(EnemyBip enemyBip, List<CharacterDelay> characterDelays) =>
        characterDelays.Exists(delay => delay.GetEnemyBip() == enemyBip);
}
