namespace dialog;

/// <summary>
/// What an answer asks of her: coins in her purse and levels of her own. With tickets or an advertisement she gets past
/// all of it.
/// </summary>
public readonly record struct ChoicePrize(bool ads = false, int kupon = 0, int coin = 0, int beauty = 0, int fitness = 0, int communication = 0, int intelligence = 0);
