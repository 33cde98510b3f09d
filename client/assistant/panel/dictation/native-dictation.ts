/*
 * Runs a dictation on the phone's speech recognition and turns its answers, events, refusals and
 * silences into the callbacks of DictationNews. canDictate asks once per page whether there is
 * any, and giveUpDictation overrules that answer. startDictation gets permission, subscribes and
 * starts, then listens until the phone stops, the time is up or the caller ends it. Flags in its
 * closure say how far it has come; isOver is read again after waits, since a cancel may have come
 * meanwhile.
 */
import { type PhoneSpeech, phoneShell } from '../../../core/phone/phone-shell'
import { type DictationFailure, failureIn, SPEECH_ERROR_CODES } from './dictation-failure'

/**
 * These limits are in milliseconds. They make sure that a call which is never answered can't leave
 * the dictation hanging.
 */
const ANSWERS = 4_000
/**
 * Far longer than the others of its kind, as here a person has to read and answer a permission
 * prompt.
 */
const PERSON_DECIDES = 120_000
const STARTS = 8_000
const FINISHES = 2_500
const LONGEST = 60_000

/**
 * Keeps the promise and not its result, so that callers who come while the phone is still being
 * asked share one question.
 */
let available: Promise<boolean> | undefined

/** Whether this phone writes down what is said; a browser doesn't. */
export function canDictate() {
  available ??= askPhone()
  return available
}

async function askPhone() {
  const speech = phoneShell()?.speech
  if (!speech) return false
  // A phone that fails or stays silent for 4 s counts as one that can't.
  const answer = await within(ANSWERS, speech.available()).catch(() => undefined)
  return answer?.available === true
}

/** It said that it can, and couldn't: nobody is offered it again on this page. */
export function giveUpDictation() {
  // Reaches only later calls of canDictate; a component that already has its answer must hide its
  // button itself, as useDictation does.
  available = Promise.resolve(false)
}

export interface Dictation {
  /** lets the last words come in */
  stop(): void
  cancel(): void
}

interface DictationNews {
  /** all that was said so far */
  onText(text: string): void
  onListening(): void
  /** once, whatever happens; without a reason when all went well */
  onEnd(reason?: DictationFailure): void
}

/** Listens through the phone. Whatever that does or fails to do, the dictation ends. */
export function startDictation(language: string, { onText, onListening, onEnd }: DictationNews): Dictation {
  const speech = phoneShell()?.speech
  // Kept as promises, since the end may come before the phone has confirmed a listener; it is then
  // removed as soon as it exists.
  const subscriptions: Promise<{ remove(): Promise<void> }>[] = []
  let timer: ReturnType<typeof setTimeout> | undefined
  let hasBegun = false
  let isListening = false
  let hasWords = false
  let isFinishing = false
  let isOver = false
  let lastError: DictationFailure | undefined

  const end = (reason?: DictationFailure) => {
    // An event, a timer, an error and a cancel can all lead here. The first decides what onEnd is
    // told, and the rest are ignored.
    if (isOver) return
    isOver = true
    clearTimeout(timer)
    for (const each of subscriptions) each.then(listener => listener.remove()).catch(() => {})
    // Silence after words is a normal end, so it is reported without a reason.
    onEnd(reason === 'no-speech' && hasWords ? undefined : reason)
  }
  const force = () => void speech?.forceStop().catch(() => {})
  // Asks the phone to stop and gives it 2.5 s for the last words. A 'stopped' event usually ends
  // it sooner; otherwise it is forced. Clearing the timer first drops the one-minute limit.
  const finish = () => {
    speech?.stop().catch(() => {})
    clearTimeout(timer)
    timer = setTimeout(() => {
      force()
      end()
    }, FINISHES)
  }
  // Runs at whichever sign comes first: a 'started' event, the first words or the resolved start.
  // The flag keeps onListening to one call.
  const listening = () => {
    if (isOver || isListening) return
    isListening = true
    onListening()
  }

  // Waiting a frame lets the caller store the returned control before any callback runs. If onEnd
  // came earlier, useDictation would store a dictation that is already over and refuse to start
  // another.
  requestAnimationFrame(async () => {
    if (isOver) return
    if (!speech) return end('unavailable')
    hasBegun = true
    try {
      let { speechRecognition: may } = await within(ANSWERS, speech.checkPermissions())
      if (isOver) return
      if (may !== 'granted')
        may = (await within(PERSON_DECIDES, speech.requestPermissions())).speechRecognition
      if (may !== 'granted') return end('denied')
      if (isOver) return
      // Subscribes before starting, so that words or errors right at the beginning aren't missed.
      await hear(speech)
      if (isOver) return
      // stop was called before the microphone was opened, so there are no last words to wait for.
      if (isFinishing) return end()
      const started = speech.start({
        language,
        partialResults: true,
        popup: false,
        maxResults: 1,
        addPunctuation: true,
      })
      // also when it starts after we gave up on it
      started.then(() => isOver && force()).catch(() => {})
      await within(STARTS, started)
      if (isOver) return
      listening()
      // A stop that came during the start was only noted and is carried out now; otherwise the
      // one-minute limit begins.
      if (isFinishing) finish()
      else timer = setTimeout(finish, LONGEST)
    } catch (error) {
      // Ends before forcing, so that a 'stopped' event caused by the force finds isOver set and
      // can't change the reason.
      end(failureIn(error))
      force()
    }
  })

  async function hear(speech: PhoneSpeech) {
    subscriptions.push(
      speech.addListener('partialResults', ({ accumulatedText, accumulated = '', matches = [] }) => {
        // Without accumulatedText, the finished part and the best current match are joined: 'call'
        // and 'Rafi' give 'call Rafi'. If one is empty, trim removes the spare space.
        const text = accumulatedText ?? `${accumulated} ${matches[0] ?? ''}`.trim()
        if (isOver || !text) return
        listening()
        hasWords = true
        onText(text)
      }),
      speech.addListener('error', ({ code = '' }) => {
        // Only noted here; it gives the reason if a 'stopped' event brings no code of its own.
        lastError = SPEECH_ERROR_CODES[code] ?? 'failed'
      }),
      speech.addListener('listeningState', ({ state, status = state, reason, errorCode }) => {
        if (status === 'started') listening()
        if (status !== 'stopped') return
        if (reason !== 'error' && reason !== 'silence') return end()
        // The code of the event goes before the noted one. With neither, silence means 'no-speech'
        // and an error means 'failed'.
        const named = errorCode ? (SPEECH_ERROR_CODES[errorCode] ?? 'failed') : lastError
        end(named ?? (reason === 'silence' ? 'no-speech' : 'failed'))
      }),
    )
    await within(ANSWERS, Promise.all(subscriptions))
  }

  return {
    // Before the first frame it just ends. While starting it leaves a note, which the start picks
    // up; once listening it finishes properly.
    stop() {
      if (isOver) return
      if (!hasBegun) return end()
      isFinishing = true
      if (isListening) finish()
    },
    cancel() {
      if (isOver) return
      end()
      force()
    },
  }
}

/**
 * Rejects with 'timeout' when the answer is late, which failureIn turns into the reason of that
 * name. The call itself isn't cancelled, which is why a late start needs its own handling above.
 */
async function within<Answer>(ms: number, answer: Promise<Answer>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const late = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('timeout')), ms)
  })
  return Promise.race([answer, late]).finally(() => clearTimeout(timer))
}
