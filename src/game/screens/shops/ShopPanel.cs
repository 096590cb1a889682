using actor;
using audio;
using core;
using economy;
using player;
using userInterface;

namespace screens;

/// <summary>
/// What all shops have in common: each purchase is asked for, paid once, and thanked for or refused in the keeper's own words.
/// </summary>
public abstract class ShopPanel : ContentView
{
    // What he says as she leaves is for that moment: a talk later, she may be washing his dishes.
    private const float FarewellSeconds = 3;

    protected ShopPanel(Kit kit)
    {
        Kit = kit;
        Purse = new Purse(kit);
    }

    protected Kit Kit { get; }
    private protected Purse Purse { get; }
    protected ActorData? Person { get; private set; }
    protected KeeperLines Says { get; private set; } = new();

    /// <summary>She has bought or sold something since she came.</summary>
    protected bool HasTraded { get; set; }

    protected static EconomySystem Economy => SystemLocator.EconomySystem;

    /// <param name="shop">What there is.</param>
    /// <param name="keeper">Who serves her, if he is there.</param>
    public abstract void Set(Shop shop, ActorData? keeper);

    protected void MeetKeeper(ActorData? person, KeeperLines says) => (Person, Says) = (person, says);

    /// <summary>He says something, if he is there.</summary>
    protected abstract void Say(string line, Expression face = Expression.Normal);

    /// <summary>She has too little for it. Where nobody serves her, she has to tell herself.</summary>
    protected void SayTooDear()
    {
        if (Person is not null) Say(Says.poor);
        else SystemLocator.UISystem.Answer(ShopTexts.TooDear, GLOBAL.PlayerData.RenderData.icon);
    }

    /// <summary>Her purse, her bag or her wardrobe has changed.</summary>
    protected virtual void Refresh() => Purse.Refresh();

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

    /// <summary>She hears it in passing, when she is back in the village.</summary>
    protected void MentionOnLeaving(string words)
    {
        if (Person is null || words.Length == 0) return;

        double end = Stage.Current.Now + FarewellSeconds;
        SystemLocator.UISystem.Mention(words, Person.RenderData.icon, () => Stage.Current.Now < end);
    }

    /// <param name="asked">What she has pressed: it says no when she cannot have it.</param>
    /// <param name="ware">What she would like.</param>
    private protected void AskToBuy(Element asked, Ware ware)
    {
        if (ware.Hearts > 0 || ware.IsHers || !ware.CanAfford)
        {
            ButtonSound.Error.Play();
            asked.Shake();
            if (ware.Hearts == 0 && !ware.IsHers) SayTooDear();
            return;
        }
        GLOBAL.SoundLibrary.openWindow.PlaySound();
        string question = ware.Price == default
            ? ShopTexts.SureToTake.GetText(ware.Name)
            : ShopTexts.SureToBuy.GetText(ware.Name, ware.Price);
        UISystem.GetPopUp<PopUpQuestion>().Set(question, yes: () => Buy(ware), no: null, close: null,
            new Subject(Kit, ware.Icon, ware.Name, ware.Description));
    }

    /// <summary>The shop may have closed while she thought about it: then nothing is paid.</summary>
    private void Buy(Ware ware)
    {
        if (!IsRunning || ware.IsHers) return;

        HasTraded = true;
        Say(Says.thanks, Expression.Senang);
        ware.Buy();
    }

    private void OnWalletChanged(CurrencyAmounts wallet) => Refresh();
}
