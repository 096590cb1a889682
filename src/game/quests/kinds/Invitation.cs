using cutscene;
using environment;
using rules;

namespace quest;

/// <summary>
/// A scene of her story waits for her somewhere, and somebody tells her. It begins by itself, and hangs on her notice board
/// until she has seen the scene: see <see cref="Invitations"/>.
/// </summary>
public sealed class Invitation : QuestData
{
    public required CutsceneGraph scene { get; init; }

    /// <summary>So many days she may come upon it by herself.</summary>
    public int days { get; init; }

    /// <summary>When somebody finds the time to tell her.</summary>
    public Rule[] when { get; init; } = [];

    /// <summary>Where she has to go.</summary>
    public SceneData Place => scene.Script!.Places[0];

    public override IQuestInstance CreateInstance() => new InvitationInstance(this);
}
