/*
 * Shows the filings that decisions have left open, with how each stands against its due date. The
 * tasks come with the book, are narrowed to the open ones and capped at eight, in the book's own
 * order. With none open the section disappears. The button to a task is there only for those who
 * may use the compliance tasks.
 */
import { FileClock } from 'lucide-react'
import type { BookTask } from '../../../model/secretarial/book'
import { paperDate } from '../../../model/secretarial/phrases'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { Card, Section } from '../../ui/layout'
import { useBook } from '../use-book'
import { StatusRow } from './status-row'

const MOST_SHOWN = 8

/** What decisions left to be filed; the compliance calendar has all of it. */
export function DecisionFilings() {
  const { go, allows } = useApp()
  const { view } = useBook()
  const open = view.b.tasks.filter(({ status }) => status !== 'Done' && status !== 'Not needed')
  if (!open.length) return null
  return (
    <Section title="Filings from decisions">
      <Card>
        {open.slice(0, MOST_SHOWN).map(task => (
          <StatusRow
            key={task.id}
            icon={FileClock}
            tone={isLate(task, view.today) ? 'bad' : 'neutral'}
            title={task.title}
            text={dueText(task, view.today)}
            action={
              allows('compliance.tasks') && (
                <Button variant="ghost" onClick={() => go('compliance.tasks', { task: task.id })}>
                  Open
                </Button>
              )
            }
          />
        ))}
      </Card>
    </Section>
  )
}

/**
 * Compares the dates as text, which works for year-month-day: "2026-12-19" is before "2026-12-20".
 * A task due today isn't late yet, and one without a date never is.
 */
const isLate = ({ due }: BookTask, today: string) => Boolean(due) && due < today

function dueText(task: BookTask, today: string) {
  if (!task.due) return task.status
  return `${isLate(task, today) ? 'Was due' : 'Due'} ${paperDate(task.due)} · ${task.status}`
}
