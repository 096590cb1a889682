using core;
using localization;

namespace economy;

/// <summary>Gives access to the <see cref="EconomySystem"/>.</summary>
public static class GlobalEconomy
{
    private static BilingualText s_free;

    extension(GLOBAL)
    {
        /// <summary>Text on the price tag of a free item.</summary>
        internal static BilingualText Free { get => s_free; set => s_free = value; }
    }

    extension(SystemLocator)
    {
        public static EconomySystem EconomySystem => SystemLocator.Get<EconomySystem>()!;
    }
}
