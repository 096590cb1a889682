using System.Collections;
using actor;
using core;
using economy;
using localization;
using userInterface;

namespace dialog;

/// <summary>
/// Button for an answer in a dialogue, with its price. If the player lacks something, the answer is locked, and a tap shows what
/// is missing. Tickets or an advertisement unlock it.
/// </summary>
public sealed class ChoiceButton : Choice
{
    // How long the button shows what is missing.
    private const float ReadSeconds = 2;
    private const float UnlockButtonHeight = 88;

    private readonly UITheme _theme;
    private readonly DialogChoiceSet.Choice _choice;

    // Says what the player lacks, or null if the answer isn't locked.
    private string? _missing;
    private Coroutine? _explanation;

    /// <summary>
    /// Creates the button. Whether the answer is locked depends on what the player has now. <paramref name="watchAdvertisement"/> shows an
    /// advertisement, and then calls <see cref="Unlock"/>.
    /// </summary>
    public ChoiceButton(UITheme theme, DialogChoiceSet.Choice choice, Action<ChoiceButton> watchAdvertisement)
        : this(theme, choice, GetMissingText(choice.Price), watchAdvertisement) { }

    private ChoiceButton(UITheme theme, DialogChoiceSet.Choice choice, string? missing, Action<ChoiceButton> watchAdvertisement)
        : base(theme, choice.Text, isLocked: missing is not null)
    {
        _theme = theme;
        _choice = choice;
        _missing = missing;
        Name = choice.Text;
        Clicked = choice.OnPick;

        List<Element> requirements = [.. AnswerRequirement.Of(choice.Price).Select(Show)];
        if (choice.Price.kupon > 0)
        {
            requirements.Add(CreateUnlockButton("ticket", new PriceTag(theme, choice.Price.kupon, "ticket"), PayTickets));
        }
        if (choice.Price.ads)
        {
            var picture = new Image(theme.Stage.Pictures.Get("items/advertisement"));
            requirements.Add(CreateUnlockButton("advertisement", picture, () => watchAdvertisement(this)));
        }
        Requirements = requirements;
    }

    /// <summary>Gives the answer, whatever its price is.</summary>
    public void Unlock()
    {
        _missing = null;
        Clicked = _choice.OnUnlock;
        Click();
    }

    protected override void OnClick()
    {
        if (_missing is null) base.OnClick();
        else ShowMissing(_missing);
    }

    private static string? GetMissingText(ChoicePrice price)
    {
        foreach (AnswerRequirement requirement in AnswerRequirement.Of(price))
        {
            if (!requirement.IsMet) return requirement.Missing;
        }
        // If the answer requires stat levels as well, a player who has them doesn't need tickets.
        bool mustPay = price is { kupon: > 0, beauty: <= 0, fitness: <= 0, communication: <= 0, intelligence: <= 0 };
        return mustPay ? GetMissingTicketsText(price.kupon) ?? TalkTexts.UseTicket : null;
    }

    private static string? GetMissingTicketsText(int needed)
    {
        int missing = needed - GLOBAL.Player.GetCurrency(Currency.Ticket);
        return missing > 0 ? TalkTexts.TicketsMissing.GetText($"{missing}") : null;
    }

    private Element Show(AnswerRequirement requirement) => _missing is null
        ? new PriceTag(_theme, requirement.Needed, requirement.Icon)
        : new RequirementLabel(_theme, _theme.Icon(requirement.Icon), requirement.Needed, requirement.IsMet);

    /// <summary>Small button on the answer, for a way to unlock it.</summary>
    private UIButton CreateUnlockButton(string name, Element picture, Action onClick) => new()
    {
        Name = name,
        Height = UnlockButtonHeight,
        Look = _theme.Look("price") with { Normal = null }, // single pictures grow under the pointer
        Sound = ButtonSound.None,
        Clicked = onClick,
        Children = [picture],
    };

    private void PayTickets()
    {
        if (GetMissingTicketsText(_choice.Price.kupon) is { } missing)
        {
            ShowMissing(missing);
            return;
        }
        GLOBAL.Player.SetCurrency(Currency.Ticket, GLOBAL.Player.GetCurrency(Currency.Ticket) - _choice.Price.kupon);
        Unlock();
    }

    private void ShowMissing(string missing)
    {
        ButtonSound.Error.Play();
        this.Shake();
        _explanation?.Stop();
        _explanation = Canvas!.Run(Explain(missing));
    }

    /// <summary>Shows for a moment what is missing, in place of the answer.</summary>
    private IEnumerator Explain(string missing)
    {
        Text = TranslationTracker.Retranslate(missing); // the language may have changed meanwhile
        yield return Wait.Seconds(ReadSeconds);
        Text = TranslationTracker.Retranslate(_choice.Text);
    }
}
