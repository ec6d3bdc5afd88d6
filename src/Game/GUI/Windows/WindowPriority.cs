/*
 * Five window ranks whose numeric values rise from Low, the default.
 */
namespace VazuZududuv;

public enum WindowPriority { Low, OnTop, Tutorial, Quest, OnTopUltimate }
