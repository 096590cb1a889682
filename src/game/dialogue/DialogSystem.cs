using System.Collections;
using core;

namespace dialog;

/// <summary>Whatever is said in the village goes through its <see cref="Presenter"/> and is seen in the talk box.</summary>
public sealed class DialogSystem : IGameSystem
{
    public string Alias => "DialogSystem";
    public IDialogPresenter Presenter { get; } = new DialogBoxPresenter();

    public IEnumerator Initialize()
    {
        foreach (DialogGraph talks in Stage.Current.Content.All<DialogGraph>())
        {
            talks.System = Presenter;
            talks.Initialize();
        }
        yield break;
    }

    /// <summary>Who speaks in one game must not be heard in the next.</summary>
    public void Clear() => Presenter.Hide();
}
