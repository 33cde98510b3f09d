/*
 * Shows one person's statement for a chosen month, with its lines, scores, questions and
 * corrections. PersonStatement picks the person and month and loads the data, and Statement draws
 * it and owns the two dialogs. What the viewer may do comes with the data, as `canAsk`,
 * `canResolve` and `locked`, not from their role here. Asking and correcting pass the returned
 * statement up to `show`, while answering a question triggers a reload.
 */
import './tour'
import { useState } from 'react'
import { monthYear } from '../../../model/dates'
import type { IncentiveStatement } from '../../../model/incentives/statement'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import type { PageProps } from '../../core/client-module'
import { usePresence } from '../../core/presence'
import { rpc } from '../../core/rpc'
import { DialogFor } from '../../ui/dialog-for'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { Card, Section } from '../../ui/layout'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { BackButton, PageHeader } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { RecordTitle } from '../../ui/record-title'
import { MonthToolbar } from '../month-toolbar'
import { QuestionRow } from '../questions/question-row'
import { currentMonthBd, useByMonth } from '../use-by-month'
import { AskForm } from './ask-form'
import { CorrectionForm } from './correction-form'
import { PayStatusBadge } from './pay-status-badge'
import { ScoresAndEvents } from './scores-and-events'
import { statementCsvRows } from './statement-csv-rows'
import { StatementLines } from './statement-lines'
import { TotalCard } from './total-card'

/** What one person earned in a month: every line of it, with its reason. */
export function PersonStatement({ params }: PageProps) {
  const { user, back } = useApp()
  // An empty `name` counts as missing, hence `||` and not `??`; either way the signed-in user gets
  // their own statement.
  const person = params.name || user.id
  const isOwn = person === user.id
  const { month, setMonth, data, isStale, show, error, reload } = useByMonth({
    keptAs: 'inc.statement.month',
    asked: params.month,
    usual: currentMonthBd(),
    of: person,
    // Uses the month handed to it. The outer `month` comes out of this same call and has no value
    // yet when the options are built.
    load: month => rpc('inc.statement', month, person),
  })
  // Month and person are both part of the key, so two viewers share it only when they look at the
  // same statement. It is empty until there is data.
  const { people: alsoHere } = usePresence(data ? `statement:${month}.${person}` : '')
  // Your own title needs no data. For someone else the name arrives with the statement, so a
  // neutral word stands in until then.
  const title = isOwn ? 'My statement' : (data?.name ?? 'Statement')
  // Those who can answer questions go back to the list of statements, even from their own; others
  // go from their own to the home page. Until the data is there, your own statement counts as the
  // second case. The chosen month goes along. The back button's label repeats this condition, so
  // change both together.
  const leave = () =>
    back(isOwn && !data?.canResolve ? 'incentives.home' : 'incentives.statements', { month })
  return (
    <Page width="read">
      <RecordTitle t={title} />
      <PageHeader
        back={
          <BackButton
            label={isOwn && !data?.canResolve ? 'My incentives' : 'Statements'}
            className="max-sm:hidden"
            onClick={leave}
          />
        }
        title={
          <span className="flex flex-wrap items-center gap-3">
            {title} <PresenceAvatars people={alsoHere} />
          </span>
        }
        desc={`Every line of what ${isOwn ? 'you' : data ? firstName(data.name) : 'they'} earned, and why.`}
      />
      <MonthToolbar
        month={month}
        onMonth={setMonth}
        tour="st-month"
        end={data && data.lines.length > 0 && <Downloads statement={data} />}
      >
        {data && <PayStatusBadge status={data.status} />}
      </MonthToolbar>
      {data ? (
        <div aria-busy={isStale} className="transition-opacity aria-busy:opacity-60">
          <Statement statement={data} isOwn={isOwn} onChange={show} onReload={reload} />
        </div>
      ) : (
        <NotLoaded rows={6} label="Loading statement" error={error} retry={reload} />
      )}
    </Page>
  )
}

interface StatementProps {
  statement: IncentiveStatement
  isOwn: boolean
  /**
   * Takes a whole new statement, which replaces the one shown; nothing is merged.
   */
  onChange(statement: IncentiveStatement): void
  /**
   * Needed because QuestionRow's `onAnswered` hands nothing back, so the statement has to be
   * fetched again to show the answer.
   */
  onReload(): void
}

function Statement({ statement, isOwn, onChange, onReload }: StatementProps) {
  const { name, month, eligible, inputs, entries, questions, locked, canAsk, canResolve } = statement
  /** the line that is asked about; empty for all of them */
  const [asked, setAsked] = useState<{ line: string }>()
  // A flag is enough here, as a correction belongs to the statement as a whole and has no line to
  // remember.
  const [isCorrecting, setCorrecting] = useState(false)
  // Undefined is what closes the dialog. The line sits in an object so that an empty one, meaning
  // the whole statement, still counts as open: `{ line: '' }` is truthy where `''` alone is not.
  const stopAsking = () => setAsked(undefined)
  const stopCorrecting = () => setCorrecting(false)
  // Questions stay visible after asking has ended, as long as there are some. The correction link
  // needs three things at once: the right to resolve, a statement that isn't locked, and that it
  // is someone else's. So a person who corrects others gets no link on their own.
  return (
    <>
      {!eligible && (
        <NoteBox className="mb-5">
          {isOwn ? "You're" : `${name} is`} not switched on for {monthYear(month)}, so nothing is earned.
          Owners change this in Who can earn.
        </NoteBox>
      )}
      <TotalCard statement={statement} />
      <StatementLines statement={statement} onAsk={canAsk ? line => setAsked({ line }) : undefined} />
      {inputs.length + entries.length > 0 && <ScoresAndEvents statement={statement} onChange={onChange} />}
      {(canAsk || questions.length > 0) && (
        <Section
          title="Questions"
          aside={canAsk && <LinkButton onClick={() => setAsked({ line: '' })}>Ask a question</LinkButton>}
        >
          {questions.length ? (
            <Card className="divide-y divide-line">
              {questions.map(question => (
                <QuestionRow
                  key={question.id}
                  question={question}
                  canAnswer={canResolve}
                  onAnswered={onReload}
                />
              ))}
            </Card>
          ) : (
            <p className="text-muted text-sm">
              If something looks wrong, ask. An owner answers within 7 days and says which rule applies.
            </p>
          )}
        </Section>
      )}
      {canResolve && !locked && !isOwn && (
        <span data-tour="st-correction">
          <LinkButton onClick={() => setCorrecting(true)}>Add a correction</LinkButton>
        </span>
      )}
      <DialogFor value={asked}>
        {({ line }, open) => (
          <FormModal
            open={open}
            onClose={stopAsking}
            title="Ask about your statement"
            desc={line ? `About: ${line}` : 'An owner will answer within 7 days.'}
          >
            <AskForm statement={statement} line={line} onClose={stopAsking} onAsked={onChange} />
          </FormModal>
        )}
      </DialogFor>
      <FormModal
        open={isCorrecting}
        onClose={stopCorrecting}
        title="Add a correction"
        desc="Shows on this statement as its own line, with your note."
      >
        <CorrectionForm statement={statement} onClose={stopCorrecting} onAdded={onChange} />
      </FormModal>
    </>
  )
}

/**
 * CSV and PDF are built from the same rows, so they can't differ in content, and only on a click.
 * The page leaves these buttons out for a statement without lines.
 */
function Downloads({ statement: { name, month, lines } }: Pick<StatementProps, 'statement'>) {
  return (
    <DownloadButtons
      onClick={() => downloadCsv(`statement-${name}-${month}`, statementCsvRows(lines))}
      pdf={() => exportPdf('incentives.statement', statementCsvRows(lines), { to: month, subtitle: name })}
    />
  )
}
