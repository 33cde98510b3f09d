/*
 * Builds the list behind the @ from data that the caller passes in, without any request of its
 * own. The record on the page comes first, then work, people and documents, and these three groups
 * are each cut to a limit. Work is matched from the first letter on, people and documents need
 * two, and the documents are taken as already searched.
 */
import type { VexoTask } from '../../../model/assistant/conversation'
import type { VexoPage } from '../../../model/assistant/page'
import { recordOnPage } from '../../../model/assistant/record-on-page'
import { dayMonthShort, isDay } from '../../../model/dates'
import type { DocumentItem } from '../../../model/documents/hub'
import type { MyWorkTask } from '../../../model/projects/my-work'
import type { Boot } from '../../../model/shell/boot'
import { momentTime } from '../../core/device-dates'

/** From this many letters on, people and documents are searched too. */
export const SEARCHES_FROM = 2
const MOST_WORK = 8
const MOST_FOUND = 4

export interface TaskRow {
  /**
   * Has to be unique in the list, as the marked row is found again by it. The prefixes keep a task
   * of the source documents (“documents d1”) apart from a found document (“document d1”).
   */
  key: string
  task: VexoTask
  label: string
  sub: string
  late?: boolean
}

interface Offered {
  query: string
  page: VexoPage
  today: string
  work: MyWorkTask[]
  team: Boot['team']
  documents: Pick<DocumentItem, 'id' | 'title' | 'typeLabel'>[]
}

/** What can be taken along: the record on the page, what waits for the person, people and documents. */
export function taskRows({ query, page, today, work, team, documents }: Offered): TaskRow[] {
  const typed = query.toLowerCase()
  // The texts are joined before the search, so “off-7 sign” finds the key OFF-7 with the title
  // “Sign the lease”. An empty query fits any text.
  const isFound = (...texts: (string | undefined)[]) =>
    texts.filter(Boolean).join(' ').toLowerCase().includes(typed)
  const searches = typed.length >= SEARCHES_FROM

  const record = recordOnPage(page)
  // “th” fits as the start of “this” and “doc” as a part of “document”; an empty query fits too.
  const shown = record && ('this'.startsWith(typed) || record.what.includes(typed)) ? [record] : []
  // People without a pid are left out, as the pid becomes the task's id.
  const people = searches ? team.filter(({ pid, name, title }) => pid && isFound(name, title)) : []
  return [
    ...shown.map(task => ({
      key: 'page',
      task,
      label: `This ${task.what}`,
      sub: `On ${page.label}`,
    })),
    ...work
      .filter(({ key, title }) => isFound(key, title))
      .slice(0, MOST_WORK)
      .map(item => workRow(item, today)),
    ...people.slice(0, MOST_FOUND).map(({ pid, name, title }) => ({
      key: `person ${pid}`,
      task: { source: 'people', id: pid, title: name },
      label: name,
      sub: ['Person', title].filter(Boolean).join(' · '),
    })),
    ...(searches ? documents : []).slice(0, MOST_FOUND).map(({ id, title, typeLabel }) => ({
      key: `document ${id}`,
      task: { source: 'documents', id, title },
      label: title,
      sub: `Document · ${typeLabel}`,
    })),
  ]
}

function workRow({ source, id, key, title, due, when, status }: MyWorkTask, today: string): TaskRow {
  // Keeps the day alone, so that comparing it as text with today goes by day: what is due on
  // 2026-12-25 is late from 2026-12-26. An empty due is not late.
  const day = due.slice(0, 10)
  // A moment wins over the due date. A due that isn't a day is shown as it stands, and without
  // either the source stands alone.
  const time = when ? momentTime(when) : day && `due ${isDay(day) ? dayMonthShort(day) : day}`
  return {
    key: `${source} ${id}`,
    task: { source, id, title, ...(due && { due }), ...(status && { status }) },
    label: [key, title].filter(Boolean).join(' · '),
    sub: [SOURCE_LABELS[source] ?? source, time].filter(Boolean).join(' · '),
    late: day !== '' && day < today,
  }
}

const SOURCE_LABELS: Record<string, string> = {
  projects: 'Item',
  compliance: 'Compliance',
  onboarding: 'Onboarding',
  hiring: 'Hiring',
  time: 'Approval',
  checkin: 'Check-in',
  notices: 'Notice',
  documents: 'Document',
  people: 'Person',
  leads: 'Lead',
}
