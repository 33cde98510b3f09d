/** Why a dictation ended too soon. */
export type DictationFailure =
  'denied' | 'unavailable' | 'no-speech' | 'network' | 'busy' | 'timeout' | 'failed'

/**
 * MESSAGES is declared below, which works because it is read only when this is called, after the
 * module has run.
 */
export const dictationMessage = (reason: DictationFailure) => MESSAGES[reason]

/**
 * The Record type makes the compiler ask for a text for each reason, so a new one can't be added
 * without its message.
 */
const MESSAGES: Record<DictationFailure, string> = {
  denied: "Dictation needs the microphone. Allow it for VexoKX in your phone's Settings, then try again.",
  unavailable: "Dictation isn't available on this device. You can type instead.",
  'no-speech': "Didn't catch anything. Tap the mic and speak when you're ready.",
  network: 'Dictation needs a connection. Check it and try again.',
  busy: 'The microphone is busy with another app. Try again in a moment.',
  timeout: "Dictation didn't start. Try again, or type instead.",
  failed: 'Dictation stopped. Try again.',
}

/** By the codes of the phone's speech recognition. */
export const SPEECH_ERROR_CODES: Record<string, DictationFailure> = {
  INSUFFICIENT_PERMISSIONS: 'denied',
  NETWORK: 'network',
  NETWORK_TIMEOUT: 'network',
  SERVER: 'network',
  SERVER_DISCONNECTED: 'network',
  RECOGNIZER_BUSY: 'busy',
  NO_MATCH: 'no-speech',
  SPEECH_TIMEOUT: 'no-speech',
}

/** What a refused step of it says, in the words of whichever phone. */
export function failureIn(error: unknown): DictationFailure {
  // A rejection may carry something other than an Error, so it is turned into text before
  // matching.
  const message = error instanceof Error ? error.message : String(error)
  // The first matching row wins: 'Recognizer BUSY' gives 'busy', while 'Odd' fits none and becomes
  // 'failed'.
  return SAID.find(([words]) => words.test(message))?.[1] ?? 'failed'
}

/**
 * Order counts where a message fits two patterns: 'permission timeout' would be 'denied'. The last
 * row also catches the 'timeout' error that within raises in native-dictation.ts.
 */
const SAID: [RegExp, DictationFailure][] = [
  [/permission/i, 'denied'],
  [/not available|unavailable|not implemented/i, 'unavailable'],
  [/already running|busy/i, 'busy'],
  [/timeout/i, 'timeout'],
]
