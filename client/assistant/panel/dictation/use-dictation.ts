/*
 * Ties one dictation at a time to a draft that the caller owns. start notes the draft, and each
 * report from the phone sets it to that text plus all words so far, so the words are replaced and
 * not added twice. finish waits for the last words, detach ends at once and keeps the text, cancel
 * puts the noted draft back. The running dictation sits in a ref that onEnd empties.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import { deviceStorage } from '../../../core/device-storage'
import { type DictationFailure, dictationMessage } from './dictation-failure'
import { canDictate, type Dictation, giveUpDictation, startDictation } from './native-dictation'

const KEY = 'vkx-vexo-voice'
const ENGLISH = { id: 'en-GB', short: 'EN', name: 'English' }
const BANGLA = { id: 'bn-BD', short: 'বাং', name: 'বাংলা' }
const GIVES_UP_AFTER = 2

/** Speaking into a draft: the words follow what stood there before. */
export function useDictation(draft: string, setDraft: (draft: string) => void) {
  const [isThere, setThere] = useState(false)
  const [state, setState] = useState<'idle' | 'starting' | 'listening'>('idle')
  // The state holds one of the two constants themselves, as switchLanguage compares by identity. A
  // missing or unknown stored id gives English.
  const [language, setLanguage] = useState(deviceStorage.get(KEY) === BANGLA.id ? BANGLA : ENGLISH)
  const current = useRef<{ before: string; control: Dictation }>(undefined)
  const timeouts = useRef(0)

  useEffect(() => {
    canDictate().then(setThere)
    // Hiding the page finishes rather than cancels, so the last words can still come in.
    const finishHidden = () => document.hidden && current.current?.control.stop()
    document.addEventListener('visibilitychange', finishHidden)
    return () => {
      document.removeEventListener('visibilitychange', finishHidden)
      current.current?.control.cancel()
    }
  }, [])

  const start = () => {
    if (current.current) return
    // Trims only the end: 'Ask ' and 'rafi' give 'Ask rafi'. With an empty draft, the filter keeps
    // a space from leading the text.
    const typed = draft.trimEnd()
    setState('starting')
    current.current = {
      before: draft,
      control: startDictation(language.id, {
        onText: text => setDraft([typed, text.replace(/\s+/g, ' ').trim()].filter(Boolean).join(' ')),
        onListening() {
          // Only timeouts in a row count towards giving up; a start that works clears them.
          timeouts.current = 0
          setState('listening')
        },
        onEnd(reason) {
          current.current = undefined
          setState('idle')
          if (reason) fail(reason)
        },
      }),
    }
  }
  const fail = (reason: DictationFailure) => {
    if (reason === 'timeout') timeouts.current++
    // After the second timeout the person reads that dictation is unavailable, not that it should
    // be tried again, because the button goes away with it.
    const isGone = reason === 'unavailable' || timeouts.current >= GIVES_UP_AFTER
    if (isGone) {
      giveUpDictation()
      setThere(false)
    }
    toast(dictationMessage(isGone ? 'unavailable' : reason))
  }
  /** Ends it; what was said stays in the draft. */
  const detach = () => current.current?.control.cancel()

  return {
    isThere,
    state,
    language,
    start,
    finish: () => current.current?.control.stop(),
    cancel() {
      // Has to be read before detach, whose onEnd empties the ref. Undefined means that nothing
      // was running, whereas an empty string is a draft to go back to.
      const before = current.current?.before
      detach()
      if (before !== undefined) setDraft(before)
    },
    detach,
    // Applies from the next start, as a running dictation was given its language when it began.
    switchLanguage() {
      const other = language === BANGLA ? ENGLISH : BANGLA
      setLanguage(other)
      deviceStorage.set(KEY, other.id)
    },
  }
}
