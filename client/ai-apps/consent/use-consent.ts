import { useEffect, useEffectEvent, useState } from 'react'
import type { AiAccess, AiConsentRequest } from '../../../model/ai-apps/methods'
import { clearConnectHandoff } from '../../core/connect-handoff'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'
import { useStep } from '../../ui/form/use-saving'

export type Asked = Extract<AiConsentRequest, { app: string }>

/** How long people see that it worked, before they are back in their app. */
const SEEN = 900

/** An app's request from the moment it comes to the one in which its person is sent back. */
export function useConsent(query: string) {
  const request = Object.fromEntries(new URLSearchParams(query))
  const [asked, setAsked] = useState<Asked>()
  const [error, setError] = useState('')
  const [isConnected, setConnected] = useState(false)
  const { busy, step } = useStep()

  const read = useEffectEvent(async () => {
    try {
      const answer = await rpc('ai.consent.get', request)
      if ('app' in answer) return setAsked(answer)
      // after a failure a reload asks again; these are the end of it
      clearConnectHandoff()
      if ('back' in answer) location.replace(answer.back)
      else setError(answer.error)
    } catch (failure) {
      setError(errorMessage(failure))
    }
  })
  useEffect(() => void read(), [])

  const answer = (choice: AiAccess | 'deny') =>
    step(choice, async () => {
      const { redirect } = await rpc('ai.consent.answer', request, choice)
      clearConnectHandoff()
      if (choice === 'deny') return location.replace(redirect)
      setConnected(true)
      setTimeout(() => location.replace(redirect), SEEN)
    })
  return { asked, error, isConnected, busy, answer }
}
