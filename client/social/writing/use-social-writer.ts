import { useEffect, useRef } from 'react'
import { toast } from 'sonner'
import type { VexoWriteRequest } from '../../../model/assistant/streams'
import { streamPost } from '../../core/stream-post'
import { useVexo, useVexoReady, type Vexo } from '../../core/vexo'

/** The assistant writes posts, one text at a time. Another request stops the one before it, as leaving does. */
export function useSocialWriter() {
  const vexo = useVexo()
  const running = useRef<AbortController>(undefined)
  const stop = () => running.current?.abort()
  useEffect(() => () => running.current?.abort(), [])

  /** Hands on the text so far as it grows. The answer is empty when nothing came of it; why is told already. */
  async function run(request: VexoWriteRequest, onText: (text: string) => void = () => {}) {
    stop()
    const own = new AbortController()
    running.current = own
    if (vexo && !vexo.consentOk && !(await isAllowed(vexo))) return ''

    let text = ''
    let failure = ''
    await streamPost(
      '/vexo/write',
      request,
      event => {
        if (event.t === 'text') {
          text += event.d
          onText(text)
        } else if (event.t === 'error') {
          failure = event.text
          if (event.code === 'consent') vexo?.refreshBoot()
        }
      },
      own.signal,
    )
    if (own.signal.aborted) return ''
    if (failure) toast.error(failure)
    return failure ? '' : text.trim()
  }

  return {
    /** it can be asked */
    ready: useVexoReady(),
    /** whether it can is told already */
    known: !vexo || Boolean(vexo.boot),
    /** no model answers: it does what needs no understanding */
    isByRules: Boolean(vexo?.boot && !vexo.boot.consent),
    run,
    stop,
  }
}

const isAllowed = (vexo: Vexo) =>
  new Promise<boolean>(answer =>
    vexo.askConsent(
      () => answer(true),
      () => answer(false),
    ),
  )
