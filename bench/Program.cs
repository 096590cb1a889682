using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.NoEmit;

// `dotnet run -c Release --project bench` asks which one; `-- --filter '*'` runs them all, `-- tour 40` plays in the window.
if (args is ["tour", var changes])
{
    bench.Tour.Play(int.Parse(changes));
    return;
}

// In this very process: the content folder lies beside it, and a run takes seconds instead of minutes.
IConfig config = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessNoEmitToolchain.Instance));
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
