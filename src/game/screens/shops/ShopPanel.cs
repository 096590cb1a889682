using actor;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// Base class of the shops. Asks before each purchase, takes the money, and shows the shopkeeper's thanks or refusal.
/// </summary>
public abstract class ShopPanel : ContentView
{
    // How long the shopkeeper's last words may wait to be shown. Later, the player may be doing something else with that villager.
    private const float FarewellSeconds = 3;

    protected ShopPanel(UITheme theme)
    {
        Theme = theme;
        Wallet = new WalletView(theme);
    }

    protected UITheme Theme { get; }
    private protected WalletView Wallet { get; }
    protected ActorData? KeeperData { get; private set; }
    protected KeeperLines KeeperLines { get; private set; } = new();

    /// <summary>Whether the player has bought, sold or been given something since the shop was opened.</summary>
    protected bool HasTraded { get; set; }

    protected static EconomySystem Economy => SystemLocator.EconomySystem;

    /// <param name="shop">The shop with its goods.</param>
    /// <param name="keeper">The shopkeeper, or null if he is away.</param>
    public abstract void Set(Shop shop, ActorData? keeper);

    protected void SetKeeper(ActorData? keeperData, KeeperLines lines) => (KeeperData, KeeperLines) = (keeperData, lines);

    /// <summary>Shows a text of the shopkeeper. Does nothing if he is away.</summary>
    protected abstract void Say(string line, Expression expression = Expression.Normal);

    /// <summary>
    /// Shows that the player has too little money. If the shopkeeper is away, the player character says so herself.
    /// </summary>
    protected void SayTooExpensive()
    {
        if (KeeperData is not null) Say(KeeperLines.poor);
        else SystemLocator.UISystem.ShowFeedback(ShopTexts.TooExpensive, GLOBAL.PlayerData.RenderData.icon);
    }

    /// <summary>Called when the player's money, bag or wardrobe has changed.</summary>
    protected virtual void Refresh() => Wallet.Refresh();

    protected override void OnEnable()
    {
        base.OnEnable();
        Economy.WalletChanged += OnWalletChanged;
    }

    protected override void OnDisable()
    {
        Economy.WalletChanged -= OnWalletChanged;
        base.OnDisable();
    }

    /// <summary>Shows the shopkeeper's last words as a notification when the player is back in the village.</summary>
    protected void ShowFarewell(string line)
    {
        if (KeeperData is null || line.Length == 0) return;

        double endTime = Stage.Current.Now + FarewellSeconds;
        SystemLocator.UISystem.Notify(line, KeeperData.RenderData.icon, () => Stage.Current.Now < endTime);
    }

    /// <summary>
    /// Asks whether to buy the ware. If the player has too little money, the shopkeeper says so instead. Only plays a sound for a ware
    /// that is locked or owned.
    /// </summary>
    /// <param name="tapped">The element that the player has tapped. The element shakes if the ware can't be bought.</param>
    /// <param name="ware">The ware to buy.</param>
    private protected void AskToBuy(Element tapped, Ware ware)
    {
        if (ware.Hearts > 0 || ware.IsOwned || !ware.CanAfford)
        {
            ButtonSound.Error.Play();
            tapped.Shake();
            if (ware.Hearts == 0 && !ware.IsOwned) SayTooExpensive();
            return;
        }
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        string question = ware.Price == default
            ? ShopTexts.ConfirmTakeForFree.GetText(ware.Name)
            : ShopTexts.ConfirmBuy.GetText(ware.Name, ware.Price);
        UISystem.GetPopUp<PopUpQuestion>().Set(question, yes: () => Buy(ware), no: null, close: null,
            new ItemSummaryCard(Theme, ware.Icon, ware.Name, ware.Description));
    }

    /// <summary>Buys the ware, unless the shop has been closed while the question was open.</summary>
    private void Buy(Ware ware)
    {
        if (!IsRunning || ware.IsOwned) return;

        HasTraded = true;
        Say(KeeperLines.thanks, Expression.Senang);
        ware.Buy();
    }

    private void OnWalletChanged(CurrencyAmounts wallet) => Refresh();
}
