/*
 * Lists calendar entries as rows that open an item or a project, with a folded list for long ones.
 * Each row takes its colour and wording from the entry's date class and its remaining text from
 * meta. Staff can also tick an item done or reopen it in place, which goes through the store's
 * patch.
 */
import { Fragment } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { CheckCircle } from '../../ui/check-circle'
import { OutsideText } from '../../ui/outside-text'
import { useFoldedList } from '../../ui/use-folded-list'
import { useProjects } from '../data/use-projects'
import { dueLabel, formatDay } from '../lib/day-words'
import type { CalendarEntry } from './calendar-entries'
import { DATE_CLASSES } from './date-class'

/**
 * The limit handed to useFoldedList; the link it may return is drawn below the list.
 */
const SHOWN = 40

export function CalendarList({ boot, entries }: { boot: ProjectsBoot; entries: CalendarEntry[] }) {
  const { shown, link } = useFoldedList(entries, SHOWN)
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {shown.map(entry => (
          <CalendarRow key={entry.id} boot={boot} entry={entry} />
        ))}
      </ul>
      {link && <p className="mt-3 text-compact">{link}</p>}
    </>
  )
}

function CalendarRow({ boot, entry }: { boot: ProjectsBoot; entry: CalendarEntry }) {
  const { go } = useApp()
  const { patch } = useProjects()
  const { title, sig, due, meta, issue, projectId } = entry
  const { text, dot, ink } = DATE_CLASSES[sig]
  // Goes by the date class, so a milestone is done here when its project is done or its progress
  // is 100.
  const isDone = sig === 'done'
  // A milestone has no page of its own here and opens its project. The as const keeps page and
  // params a typed pair, so that peekLink and go receive the literal page name.
  const [page, params] = issue
    ? (['projects.issue', { id: issue.id }] as const)
    : (['projects.project', { id: projectId }] as const)
  // Only items can have a doneAt. Without one the template gives "Done " and trim takes off the
  // loose space.
  const when = isDone
    ? `Done ${issue?.doneAt ? formatDay(issue.doneAt) : ''}`.trim()
    : dueLabel(due, boot.today).text
  return (
    <li className="flex items-center gap-2 pl-3">
      {issue ? (
        <span title={text} className={`size-2 shrink-0 rounded-full ${dot}`} />
      ) : (
        <span title={text} className={`shrink-0 text-xs ${ink}`}>
          ◆
        </span>
      )}
      <button
        type="button"
        {...peekLink(page, params)}
        onClick={() => go(page, params)}
        className="min-w-0 grow py-2.5 text-left"
      >
        <span className={`line-clamp-2 text-sm ${isDone ? 'text-muted' : ''}`}>
          <OutsideText>{title}</OutsideText>
          <span className="sr-only">, {text}</span>
        </span>
        <span className="block truncate text-muted text-xs">
          <span className={sig === 'late' ? 'text-bad' : undefined}>{when}</span>
          {meta.map((part, place) => (
            <Fragment key={place}>
              {' · '}
              {typeof part === 'string' ? part : <OutsideText>{part.project}</OutsideText>}
            </Fragment>
          ))}
        </span>
      </button>
      {issue && boot.me.staff ? (
        <button
          type="button"
          aria-label={`${isDone ? 'Reopen' : 'Mark done'}: ${title}`}
          onClick={() => void patch([issue.id], { cat: isDone ? 'todo' : 'done' })}
          className="grid size-11 shrink-0 place-items-center"
        >
          <CheckCircle checked={isDone} outline tone="good" />
        </button>
      ) : (
        <span className="w-11 shrink-0" />
      )}
    </li>
  )
}
