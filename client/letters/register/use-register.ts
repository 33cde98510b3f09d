/*
 * Holds the search and filters of the register and loads what they select. The four kept values
 * are turned into one filter, a deferred copy of it drives the paged list, and the exported table
 * is built through the same loader. The counts are asked for without the filter. kindOf gives an
 * entry a kind that has an icon.
 */
import { useDeferredValue } from 'react'
import type { RowTable } from '../../../model/csv'
import { dayOfMoment, todayBd } from '../../../model/dates'
import { DOC_KIND_LABELS, type RegisterAsked, type RegisterEntry } from '../../../model/letters/sending'
import { type DateRange, rangeFromPreset } from '../../core/date-ranges'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { allPages, usePages } from '../../core/use-pages'
import { useKeptState } from '../../ui/use-kept-state'

type Shown = '' | NonNullable<RegisterAsked['show']>

/**
 * A function, so that today is worked out when the range is needed and not once when the module
 * loads.
 */
const anyTime = () => rangeFromPreset('all', todayBd())

/** What the company issued, as the search and the filters say. */
export function useRegister() {
  const [query, setQuery] = useKeptState('letters.q', '')
  const [show, setShow] = useKeptState<Shown>('letters.show', '')
  const [letter, setLetter] = useKeptState('letters.letter', '')
  const [issued, setIssued] = useKeptState<DateRange>('letters.issued', anyTime)
  const isAnyTime = issued.preset === 'all'
  // A filter that is not in use leaves its key out. With nothing else set, a query of " noc "
  // gives { q: 'noc' }.
  const filter: RegisterAsked = {
    ...(query.trim() && { q: query.trim() }),
    ...(show && { show }),
    ...(letter && { letter }),
    ...(!isAnyTime && { from: issued.from, to: issued.to }),
  }
  const question = useDeferredValue(filter)
  // asked is spread last, so what the paging asks for wins over a filter of the same name.
  const load = (asked: RegisterAsked) => rpc('docs.register', { ...question, ...asked })
  const list = usePages(load, question)
  const counts = useLoaded(() => rpc('docs.register.counts'))
  return {
    query,
    setQuery,
    show,
    setShow: (shown: Shown) => {
      setShow(shown)
      // Showing files drops the chosen letter, so the two filters are not sent together from here.
      if (shown === 'files') setLetter('')
    },
    letter,
    setLetter,
    issued,
    setIssued,
    isFiltered: Boolean(show || letter) || !isAnyTime,
    // Leaves the query as it is, in step with isFiltered, which does not count the query either.
    clear: () => {
      setShow('')
      setLetter('')
      setIssued(anyTime())
    },
    span: isAnyTime ? {} : { from: issued.from, to: issued.to },
    list,
    counts: counts.data,
    error: list.error ?? (counts.data ? undefined : counts.error),
    table: async () => tableOf(await allPages(load)),
    reload: () => Promise.all([list.reload(), counts.reload()]),
  }
}

export type Register = ReturnType<typeof useRegister>

const tableOf = (entries: RegisterEntry[]): RowTable => [
  ['Reference', 'Issued', 'Kind', 'Person', 'Staff ID', 'Title', 'By', 'Status'],
  ...entries.map(({ ref, at, kindName, person, staffId, title, by }) => [
    ref,
    dayOfMoment(at),
    kindName,
    person,
    staffId,
    title,
    by,
    'In force',
  ]),
]

/**
 * A kind without an entry in DOC_KIND_LABELS counts as a letter.
 */
export const kindOf = ({ kind }: RegisterEntry) =>
  kind in DOC_KIND_LABELS ? (kind as keyof typeof DOC_KIND_LABELS) : 'letter'
