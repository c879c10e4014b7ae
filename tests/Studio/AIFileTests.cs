/*
 * Hands AIFileCheck small monster files with one mistake in them and expects exactly that one
 * back, with file name, line and reason.
 */
using Kestrin.Studio.Tables;

namespace Kestrin.Studio.Tests;

public sealed class AIFileTests
{
    [Theory]
    [InlineData("'SearchArea': 12", "\"SearchArea\" must be a number with a decimal point")]
    [InlineData("'Range1': [{'Name': 'Attack_01', 'DelayTime': [5]}]", "\"DelayTime\" needs 2 items")]
    [InlineData("'Range1': [{'Name': 'Atack_01'}]", "\"Name\" is no action of the monster")]
    [InlineData("'AssaultCount': 1, 'Assault1': [{'MoveActionName': 'Rum'}]", "\"MoveActionName\" is no action of the monster")]
    [InlineData("'Range1': [{'Type': 'Custom'}]", "\"Slot\" names no custom list")]
    [InlineData("'Skill': [{'Type': 'Skill', 'Slot': 2}]", "\"Slot\" names no skill of the monster")]
    [InlineData("'SerchArea': 12.0", "\"SerchArea\" is nothing that is read here")]
    [InlineData("'Range1': [{'Name': 'Attack_01', 'Priorty': 2}]", "\"Priorty\" is nothing that is read here")]
    [InlineData("'Skill': [,]", "',' begins no value")]
    public void A_mistake_is_named_with_its_line(string line, string reason)
    {
        var text = $"{{\n  # Near.\n  'NearValue1': [0, 3],\n  {line}\n}}".Replace('\'', '"');

        Assert.Equal([new Mistake("bear.json", 4, reason)], AIFileCheck.Check("bear.json", text, skills: 2));
    }
}
