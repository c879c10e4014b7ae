using BenchmarkDotNet.Running;
using Kestrin.Benchmarks;

// fuzz [count]: damaged input from the network; anything else chooses benchmarks.
if (args is ["fuzz", ..])
    return Fuzz.Run(args.Length > 1 ? int.Parse(args[1]) : 10_000_000);
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
return 0;
