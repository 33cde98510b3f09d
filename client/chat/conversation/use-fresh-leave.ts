/*
 * Reloads the cards of shared leave in the given messages whenever the time area changes, leaving
 * out restricted ones.
 */
import { useEffect, useEffectEvent } from 'react'
import type { ChatMessage } from '../../../model/chat/chat'
import { watchAreas } from '../../core/live'
import { loadCards } from '../data/merge-message'

/** Shared leave shows how it stands, wherever it was answered. */
export function useFreshLeave(
  messages: ChatMessage[] | undefined,
  patch: (change: (list: ChatMessage[]) => ChatMessage[]) => void,
) {
  const refresh = useEffectEvent(
    () => void loadCards(messages ?? [], patch, ({ type, restricted }) => type === 'leave' && !restricted),
  )
  // Subscribes once per mount; the effect event still reads the latest messages.
  useEffect(() => watchAreas(['time'], () => refresh()), [])
}
