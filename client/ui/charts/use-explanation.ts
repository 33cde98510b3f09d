/*
 * Streams a written explanation of a chart into React state, and keeps finished texts in a map
 * that all users of the hook share. Asking aborts the run before it, then either answers from the
 * map or posts the request and lets the text grow with each event. Each run has its own abort
 * signal, which keeps late events of an older run out of the state.
 */
import { useEffect, useRef, useState } from 'react'
import type { ExplainRequest } from '../../../model/assistant/streams'
import { onIdentityChange } from '../../core/identity'
import { streamPost } from '../../core/stream-post'
import { useVexo } from '../../core/vexo'

interface Explanation {
  state: 'idle' | 'run' | 'done' | 'error'
  text: string
  error?: string
}

/** What was explained since the page loaded, by everything that was asked. */
const explained = new Map<string, string>()
onIdentityChange(() => explained.clear())

/** The assistant's overview of one chart. */
export function useExplanation(requestOf: () => ExplainRequest) {
  const vexo = useVexo()
  const [explanation, setExplanation] = useState<Explanation>(NONE)
  const running = useRef<AbortController>(undefined)
  useEffect(() => () => running.current?.abort(), [])

  async function explain({ again = false } = {}) {
    running.current?.abort()
    // Built at the moment of asking, not while rendering. Its JSON is the key, so a text is found
    // again only for the same fields in the same order.
    const request = requestOf()
    const key = JSON.stringify(request)
    const known = !again && explained.get(key)
    if (known) return setExplanation({ state: 'done', text: known })

    const run = new AbortController()
    running.current = run
    let text = ''
    let error = ''
    setExplanation({ state: 'run', text })
    await streamPost(
      '/vexo/explain',
      request,
      event => {
        if (run.signal.aborted) return
        if (event.t === 'text') {
          text += event.d
          setExplanation({ state: 'run', text })
        } else if (event.t === 'error') {
          error = event.text
          if (event.code === 'consent') vexo?.refreshBoot()
        }
      },
      run.signal,
    )
    // Whatever aborted the run has already set the next state, or the component is gone, so
    // nothing may be written here.
    if (run.signal.aborted) return
    // Only a text that is not blank and ended without an error is kept; after an error the part
    // that came stays in the state beside the message.
    if (!error && text.trim()) {
      explained.set(key, text)
      setExplanation({ state: 'done', text })
    } else setExplanation({ state: 'error', text, error: error || 'Vexo wrote nothing. Try again.' })
  }

  /** An overview cut short is begun anew the next time. */
  function stop() {
    if (explanation.state !== 'run') return
    running.current?.abort()
    setExplanation(NONE)
  }

  return { ...explanation, explain, stop }
}

const NONE: Explanation = { state: 'idle', text: '' }
