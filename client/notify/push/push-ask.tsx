/*
 * Offers notifications in the phone app. useLaterQuestion starts the registration and decides when
 * the card appears; both buttons let the question rest before they close it.
 */
import { askPush, canAsk, startPush } from '../../core/phone/phone-push'
import { Button } from '../../ui/button'
import { AskButtons, AskCard, AskNote, WhatComes } from './ask-card'
import { useLaterQuestion } from './use-later-question'

/** Registers the phone, and asks for messages on it when the phone has never been asked. */
export function PushAsk() {
  const { question, rest, close } = useLaterQuestion(
    'vkx.pushAsked',
    startPush,
    async () => (await canAsk()) || undefined,
  )
  if (!question) return null
  const turnOn = async () => {
    // Stored before the phone asks, so the card rests for about ten years even if the app is
    // closed meanwhile.
    rest(3650)
    // A failure is swallowed so that the card still closes.
    await askPush().catch(() => {})
    close()
  }
  return (
    <AskCard>
      <WhatComes />
      <AskNote>Quiet while you're on leave, and you choose which ones ring in your phone's settings.</AskNote>
      <AskButtons>
        <Button onClick={turnOn}>Turn on notifications</Button>
        <Button
          variant="ghost"
          onClick={() => {
            rest(7)
            close()
          }}
        >
          Not now
        </Button>
      </AskButtons>
    </AskCard>
  )
}
