using asset;
using audio;
using localization;
using rules;

namespace core;

/// <summary>
/// The catalogue: which of all that authors have written plays a part of its own. It is the one file of
/// <c>content/catalogue</c>. What the game needs all of, such as every talk, simply stands in its folder.
/// </summary>
public sealed class GlobalData
{
    public required SceneReference mainMenuScene { get; init; }

    public required Blackboard appBlackboardRef { get; init; }
    public required Blackboard sceneBlackboardRef { get; init; }
    public required Blackboard dayBlackboardRef { get; init; }

    public required SoundLibrary soundLibrary { get; init; }
    public required SpriteLibrary spriteLibraryRef { get; init; }
    public required LocalizeData localizationDataRef { get; init; }
}
