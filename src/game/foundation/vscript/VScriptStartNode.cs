/*
 * Gives each script its entry node, whose inherited Execute does nothing.
 */
namespace vscript;

public sealed class VScriptStartNode : VScriptNode;
