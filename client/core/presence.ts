/*
 * Reports to the service which record is open here, keeps the list of others who have it open, and
 * words that list for display. The list has two sources, the answers to the regular reports and
 * the live `vkx:presence` news, and either one replaces it whole. Typing and leaving go through
 * the same method with a flag, and their answers are ignored.
 */
import { useEffect, useRef, useState } from 'react'
import type { PresencePerson } from '../../model/kernel/live'
import { joinNames, shortName } from '../../model/names'
import { useAppEvent } from './app-events'
import { startLiveSync } from './live'
import { rpc } from './rpc'

const REPORT = 20_000
const TYPING_REPORT = 3_000

/** Who else has the same record open, such as `person:k3f9…`. Without a key nobody is asked or told. */
export function usePresence(key: string) {
  const [people, setPeople] = useState<PresencePerson[]>([])
  const typedAt = useRef(0)

  useEffect(() => {
    if (!key) return
    // Without this, an answer that comes after the key changed would show the old record's people
    // on the new one.
    let here = true
    const report = () =>
      rpc('presence.get', key, {}).then(
        answer => here && setPeople(answer.people),
        () => {},
      )
    // A hidden page skips its turns, and reports as soon as it is seen again.
    const reportIfSeen = () => void (document.hidden || report())

    startLiveSync()
    report()
    const timer = setInterval(reportIfSeen, REPORT)
    document.addEventListener('visibilitychange', reportIfSeen)
    return () => {
      here = false
      clearInterval(timer)
      document.removeEventListener('visibilitychange', reportIfSeen)
      rpc('presence.get', key, { leave: true }).catch(() => {})
      setPeople([])
    }
  }, [key])

  useAppEvent('vkx:presence', news => {
    if (key && news.key === key) setPeople(news.people)
  })

  function typing() {
    // Keystrokes at 0 s and 2 s send one report; one at 3 s sends the next.
    if (!key || Date.now() - typedAt.current < TYPING_REPORT) return
    typedAt.current = Date.now()
    rpc('presence.get', key, { typing: true }).catch(() => {})
  }

  return { people, typing }
}

/** "Rahim and Salma are here too" */
export const presenceText = (people: PresencePerson[]) => sentence(people, 'here too')

/** "Rahim is typing…" */
export const typingText = (people: PresencePerson[]) =>
  sentence(
    people.filter(person => person.typing),
    'typing…',
  )

function sentence(people: PresencePerson[], what: string) {
  if (!people.length) return ''
  const names = joinNames(people.map(({ name }) => shortName(name)))
  return `${names} ${people.length > 1 ? 'are' : 'is'} ${what}`
}
