using core;
using localization;

namespace economy;

/// <summary>What the whole game asks of this folder.</summary>
public static class GlobalEconomy
{
    private static Wording s_free;

    extension(GLOBAL)
    {
        /// <summary>What stands on a price tag when a thing costs nothing.</summary>
        internal static Wording Free { get => s_free; set => s_free = value; }
    }

    extension(SystemLocator)
    {
        public static EconomySystem EconomySystem => SystemLocator.Get<EconomySystem>()!;
    }
}
