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
    private const int MostLines = 100;

    private readonly ConcurrentQueue<string> _news = []; // filled from any thread
    private readonly Label _answer;

    public DeveloperConsole(UITheme theme)
    {
        _answer = new Label("", theme.Text("onGrass")) { MaxWidth = 900, MaxLines = 6, IsLiteral = true };
        Order = CanvasOrders.Console;
        TakesFocus = false;
        Children = [new Column { Anchor = Anchor.BottomLeft, X = 28, Y = -320, Spacing = 8, Children = [_answer, new Line(theme)] }];
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Stage.Log.Written += Remember;
    }

    protected override void OnUpdate()
    {
        while (_news.TryDequeue(out string? line))
        {
            _answer.Text = line;
            GLOBAL.ConsoleText = string.Join('\n', GLOBAL.ConsoleText.Split('\n').Prepend(line).Take(MostLines));
        }
    }

    protected override void OnDisable()
    {
        Stage.Log.Written -= Remember;
        base.OnDisable();
    }

    private void Remember(LogLine line) => _news.Enqueue(line.Text);

    private sealed class Line : InputField
    {
        public Line(UITheme theme) : base(theme, "F1")
        {
            Name = "console";
            Width = 380;
            Shortcut = Key.F1;
        }

        protected override void OnShortcut() => Stage!.Input.Focused = this;

        protected override bool OnKey(Key key)
        {
            if (key != Key.Enter) return base.OnKey(key);

            PintuKebunIbu.Run(Text);
            Text = "";
            return true;
        }
    }
}
