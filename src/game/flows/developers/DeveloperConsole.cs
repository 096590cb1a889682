/*
 * Shows the newest log line above an input field, whose text goes to PintuKebunIbu on Enter. Log
 * lines can arrive from any thread, so the handler only queues them, and OnUpdate carries them to
 * the label and to GLOBAL.ConsoleText. The subscription lasts from OnEnable to OnDisable, so lines
 * written outside that time don't reach the queue.
 */
using System.Collections.Concurrent;
using core;
using userInterface;

namespace flows;

/// <summary>
/// Command line for developers, in the corner of the screen. It runs the commands of <see cref="PintuKebunIbu"/>, and shows the
/// last line of the log.
/// </summary>
public sealed class DeveloperConsole : Canvas
{
    private const int MaxLines = 100;

    private readonly ConcurrentQueue<string> _newLines = []; // filled from any thread
    private readonly Label _lastLineLabel;

    public DeveloperConsole(UITheme theme)
    {
        _lastLineLabel = new Label("", theme.Style("onGrass")) { MaxWidth = 900, MaxLines = 6, IsLiteral = true };
        Order = CanvasOrders.Console;
        TakesFocus = false;
        Children =
        [
            new Column
            {
                Anchor = Anchor.BottomLeft,
                X = 28,
                Y = -320,
                Spacing = 8,
                Children = [_lastLineLabel, new CommandField(theme)],
            },
        ];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Log.Written += EnqueueLine;
    }

    protected override void OnUpdate()
    {
        // Empties the queue in one update: after a burst of lines, the label keeps the last, but
        // the console text receives them all.
        while (_newLines.TryDequeue(out string? line))
        {
            _lastLineLabel.Text = line;
            // Puts the newest line first. Once there are 100, the oldest drops off the end.
            GLOBAL.ConsoleText = string.Join('\n', GLOBAL.ConsoleText.Split('\n').Prepend(line).Take(MaxLines));
        }
    }

    protected override void OnDisable()
    {
        Stage.Log.Written -= EnqueueLine;
        base.OnDisable();
    }

    private void EnqueueLine(LogLine line) => _newLines.Enqueue(line.Text);

    private sealed class CommandField : InputField
    {
        public CommandField(UITheme theme) : base(theme, "F1")
        {
            Name = "console";
            Width = 380;
            Shortcut = Key.F1;
        }

        protected override void OnShortcut() => Stage!.Input.Focused = this;

        protected override bool OnKey(Key key)
        {
            // Keys other than Enter keep their usual effect in the input field.
            if (key != Key.Enter) return base.OnKey(key);

            PintuKebunIbu.Run(Text);
            Text = "";
            return true;
        }
    }
}
