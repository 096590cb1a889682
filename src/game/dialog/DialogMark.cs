namespace dialog;

/// <summary>The event that starts a dialogue. An everyday dialogue has none.</summary>
public enum DialogMark
{
    NONE,
    QUEST_START,
    QUEST_FAIL,
    QUEST_SUCCESS,
    QUEST_RECEIVE,
    NEED_ITEM,
    NO_NEED_ITEM,
    RETALK_QUEST,

    /// <summary>Not used by the game.</summary>
    RECEIVE_ITEM_NOT_QUEST,

    FIRST_TALK,
}
