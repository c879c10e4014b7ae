namespace Kestrin.Studio.Sound;

/// <summary>A mistake in one of the texts, with the place where its author finds it.</summary>
sealed class TextError(string file, int line, string message)
    : Exception($"{Path.GetFileName(file)}, line {line}: {message}");
