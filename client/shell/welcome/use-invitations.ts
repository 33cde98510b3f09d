/*
 * Holds the rows of the invitation form and sends them one by one. `meant` is worked out anew from
 * the rows at each render: trimmed, and without the empty ones. Both the checks and `send` use it,
 * so what was checked is what goes out. The first refusal stops the run and leaves the unsent rows
 * for another try.
 */
import { useEffect, useState } from 'react'
import { plural } from '../../../model/words'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { uuid } from '../../core/uuid'
import { saveAddress } from '../../ui/ask-former-holder'
import { saveName } from '../../ui/ask-namesake'
import { toastEmailed } from '../../ui/toast-emailed'

export interface Invitation {
  /**
   * Tells rows apart on the screen and in `send`, which takes it out before inviting.
   */
  key: string
  name: string
  email: string
  fn: string
  dept: string
}

export const MOST_INVITED = 5
/**
 * Counted after trimming, so spaces at the ends don't matter.
 */
const LONGEST_NAME = 120

/** The first colleagues to invite: each row a person, empty rows nobody. */
export function useInvitations(sentAll: () => void) {
  // Undefined until 'people.boot' has answered; if that fails, both lists are empty.
  const [choices, setChoices] = useState<{ functions: string[]; depts: string[] }>()
  const [rows, setRows] = useState<Invitation[]>([])
  const [sending, setSending] = useState(false)
  const [failure, setFailure] = useState('')

  useEffect(() => {
    const begin = (known: { functions: string[]; depts: string[] }) => {
      setChoices(known)
      // two people of a small company rarely do the same
      setRows([emptyRow(known.functions, 0), emptyRow(known.functions, 2)])
    }
    rpc('people.boot').then(begin, () => begin({ functions: [], depts: [] }))
  }, [])

  const functions = choices?.functions ?? []
  // A name or an email is enough to count, so a half-filled row blocks sending instead of being
  // dropped.
  const meant = rows.map(trimmed).filter(({ name, email }) => name || email)
  const tooLong = meant.find(({ name }) => name.length > LONGEST_NAME)?.name
  const isComplete = meant.length > 0 && !tooLong && meant.every(({ name, email, fn }) => name && email && fn)

  async function send() {
    setSending(true)
    setFailure('')
    const sent: string[] = []
    for (const { key, ...person } of meant) {
      try {
        await saveAddress(person.email, () =>
          saveName(isMeant => rpc('people.invite', { ...person, isMeant })),
        )
        sent.push(key)
      } catch (error) {
        // Drops the rows that went through, so the next `send` doesn't invite them twice.
        const left = rows.filter(row => !sent.includes(row.key))
        setRows(left.length ? left : [emptyRow(functions, 0)])
        const before = sent.length ? `${sent.length} sent. ` : ''
        const why = errorOr(error, "couldn't invite")
        setFailure(`${before}${person.name || person.email}: ${why}`)
        return setSending(false)
      }
    }
    toastEmailed(`${plural(sent.length, 'invite')} sent. They'll get an email to join.`)
    sentAll()
  }

  return {
    rows,
    choices,
    sending,
    canSend: isComplete && !sending,
    problem: tooLong
      ? `${tooLong.slice(0, 24)}…: names can be up to ${LONGEST_NAME} characters. Shorten it a little.`
      : failure,
    change: (key: string, change: Partial<Invitation>) =>
      setRows(rows.map(row => (row.key === key ? { ...row, ...change } : row))),
    add: () => setRows([...rows, emptyRow(functions, rows.length)]),
    send,
  }
}

/**
 * The place wraps round: with two functions, place 2 gets the first again. With none, `place % 0`
 * is NaN and `fn` stays empty, which keeps the row from being sent.
 */
const emptyRow = (functions: string[], place: number): Invitation => ({
  key: uuid(),
  name: '',
  email: '',
  fn: functions[place % functions.length] ?? '',
  dept: '',
})

const trimmed = ({ name, email, ...row }: Invitation) => ({ ...row, name: name.trim(), email: email.trim() })
