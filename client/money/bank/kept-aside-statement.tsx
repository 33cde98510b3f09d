/*
 * Loads a statement by its id, shows the rows around its problem and, while it is quarantined,
 * offers ways to mend or discard it. The mending steps share `act`: each passes in the call that
 * it wants made, and `act` runs it, then either leaves for the review page or shows the next
 * problem. What is typed stays local to each way, while the id of the current statement lives in
 * KeptAsideStatement, because a mending step may answer with another one.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { readBankAmount } from '../../../model/money/bank-amount'
import type { StatementImport } from '../../../model/money/bank-statement'
import { isReason } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { saveWithFile } from '../../core/files'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useDocumentViewer } from '../../ui/files/use-document-viewer'
import { Field } from '../../ui/form/field'
import { FileChoice } from '../../ui/form/file-choice'
import { FormInput } from '../../ui/form/form-entries'
import { useStep } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { NoteBox } from '../../ui/note-box'
import { OutsideText } from '../../ui/outside-text'
import { ScrollRegion } from '../../ui/scroll-region'
import { TitledCard } from '../../ui/titled-card'
import type { MendStatement } from './mend-statement'
import { PdfRowsEditor } from './pdf-rows-editor'
import { STATEMENT_FILES } from './statement-files'

/** Where a statement stops adding up, and the ways out. */
export function KeptAsideStatement({ id: first }: { id: string }) {
  // a corrected file that doesn't add up either takes its place
  const [id, setId] = useState(first)
  // The id is a dependency, so a statement that takes the place of this one is loaded as soon as
  // setId names it.
  const { data, error, reload } = useLoaded(() => rpc('acc.import.get', id), [id], { live: false })
  const { busy, step } = useStep()
  const { go } = useApp()
  if (!data) return <NotLoaded error={error} retry={reload} rows={6} />

  // The one road for all repairs. `work` must resolve to a status, an import id and, if it still
  // fails, a problem. Running it as a step also sets `busy`, which locks the other ways while one
  // is being tried.
  const act: MendStatement = work =>
    step('act', async () => {
      const { status, import_id, problem } = await work()
      // Only 'imported' leaves the page. Any other status counts as still not adding up and falls
      // through to the message and the reload.
      if (status === 'imported') {
        toast.success(translate('money.bank.import.ok'))
        go('money.review')
        return
      }
      toast.error(problem?.text ?? 'It still doesn’t add up.')
      setId(import_id)
      // Typed balances or a left-out row may answer with the same id. Then setId changes nothing
      // and would load nothing, so the reload is what brings in the new problem.
      await reload()
    })
  const discard = async () => {
    const isSure = await ask({
      title: 'Discard this file?',
      body: 'Nothing from it reaches the books. The file stays in the history of uploads as discarded; upload the right one any time.',
      confirm: 'Discard',
      tone: 'danger',
    })
    // Nothing is sent unless the question was confirmed, and the page is left only if the step
    // then gave a truthy result. After a failed discard the statement stays on screen.
    if (isSure && (await step('discard', () => rpc('acc.import.discard', id)))) go('money.review')
  }
  const isBusy = Boolean(busy)
  // A statement in another status shows only its problem card, with no ways out. The key on
  // WaysOut builds it afresh when the problem moves to another row. Had it moved from row 12 to
  // row 40, the row field would otherwise still say 12. The typed balances and the reason are
  // cleared along with it, but they stay if the same row is still the problem.
  return (
    <div className="grid grid-cols-1 gap-5">
      <Problem statement={data} />
      {data.status === 'quarantined' && (
        <>
          {data.pdf && (
            <PdfRowsEditor id={id} pdf={data.pdf} currency={data.currency} busy={isBusy} act={act} />
          )}
          <WaysOut key={data.problem?.row} statement={data} busy={isBusy} act={act} />
          <Button variant="outline" className="justify-self-end" disabled={isBusy} onClick={discard}>
            {translate('money.bank.q.discard')}
          </Button>
        </>
      )}
    </div>
  )
}

/**
 * Serves both a quarantined statement and one already dealt with; the title tells them apart.
 * Cells and the file name come from the uploaded file and are shown through OutsideText.
 */
function Problem({ statement }: { statement: StatementImport }) {
  const { status, place_name, file_name, problem, around, around_from, doc_id } = statement
  const { open, busy } = useDocumentViewer()
  return (
    <div data-tour="stmt-problem" data-vexo-money="">
      <TitledCard
        title={status === 'quarantined' ? translate('money.bank.q.title') : 'This file was dealt with'}
        className="border-warn"
        action={
          <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => open(doc_id)}>
            Open the statement
          </Button>
        }
      >
        <p className="text-muted text-sm">
          {place_name} · <OutsideText>{file_name}</OutsideText>. {problem && translate('money.bank.q.body')}
        </p>
        {problem && (
          <NoteBox className="mt-3">
            {problem.text}
            {problem.cause && (
              <span className="block text-compact">
                {translate('money.bank.q.cause')}: {problem.cause}.
              </span>
            )}
          </NoteBox>
        )}
        {around.length > 0 && (
          <ScrollRegion aria-label="Rows around it" className="mt-4 rounded-md border border-line">
            <table className="w-full text-left text-xs">
              <tbody>
                {around.map((cells, place) => {
                  // `around` is a cut from the file, so its index has to be shifted to get the
                  // file's own row number. With around_from 41 the third entry, index 2, is row
                  // 43, and it is highlighted if problem.row is 43 too.
                  const row = around_from + place
                  return (
                    <tr
                      key={row}
                      className={mergeClasses(
                        'border-line not-first:border-t',
                        row === problem?.row && 'bg-warn-soft font-semibold',
                      )}
                    >
                      <th scope="row" className="px-3 py-1.5 font-normal text-muted">
                        {row}
                      </th>
                      {cells.map((cell, column) => (
                        <td key={column} className="max-w-60 truncate px-3 py-1.5">
                          <OutsideText>{cell}</OutsideText>
                        </td>
                      ))}
                    </tr>
                  )
                })}
              </tbody>
            </table>
          </ScrollRegion>
        )}
      </TitledCard>
    </div>
  )
}

interface WaysProps {
  statement: StatementImport
  busy: boolean
  act: MendStatement
}

/**
 * The order here has to match the numbers 1 to 3 that the ways give themselves, since the list
 * items print their own `n`.
 */
const WaysOut = (props: WaysProps) => (
  <div data-tour="stmt-ways">
    <TitledCard title={translate('money.bank.q.ways')}>
      <ol className="grid grid-cols-1 gap-6">
        <CorrectedFile {...props} />
        <TypedBalances {...props} />
        <LeftRows {...props} />
      </ol>
    </TitledCard>
  </div>
)

interface WayProps {
  n: number
  title: string
  desc: string
  children?: ReactNode
}

const Way = ({ n, title, desc, children }: WayProps) => (
  <li className="grid grid-cols-1 gap-3">
    <div>
      <h3 className="font-medium text-sm">
        {n}. {title}
      </h3>
      <p className="text-compact text-muted">{desc}</p>
    </div>
    {children}
  </li>
)

function CorrectedFile({ statement: { id, place_id, profile }, busy, act }: WaysProps) {
  const [file, setFile] = useState<File>()
  const upload = (chosen: File) => {
    setFile(chosen)
    // `replaces` ties the new file to the one kept aside. The known profile goes along as the
    // spec, so the columns need not be mapped again; without one an empty profile is sent.
    const how = { place_id, profile: profile ? { spec: profile } : {}, replaces: id }
    // The file's name is shown only while the step is busy. It is cleared once `act` is through,
    // imported or not, so a later step doesn't bring back the name of this file.
    void act(() => saveWithFile(chosen, sent => rpc('acc.import.upload', how, sent))).then(() =>
      setFile(undefined),
    )
  }
  return (
    <Way n={1} title={translate('money.bank.q.upload')} desc={translate('money.bank.q.upload.desc')}>
      <FileChoice
        file={busy ? file : undefined}
        accept={STATEMENT_FILES}
        placeholder={translate('money.bank.import.file')}
        onChoose={upload}
      />
    </Way>
  )
}

function TypedBalances({ statement: { id }, busy, act }: WaysProps) {
  const [opening, setOpening] = useState('')
  const [closing, setClosing] = useState('')
  // Each amount has three states: null for a blank field, undefined for text that can't be read,
  // and otherwise the number. Only undefined puts an error under the field, so a blank one isn't
  // complained about.
  const fields = [
    { label: translate('money.bank.q.opening'), typed: opening, type: setOpening },
    { label: translate('money.bank.q.closing'), typed: closing, type: setClosing },
  ].map(field => ({ ...field, amount: field.typed.trim() ? readBankAmount(field.typed) : null }))
  const [first, last] = fields.map(({ amount }) => amount)
  // One balance is enough, but neither may be unreadable. An amount and a blank pass. A blank and
  // an unreadable entry get through the first test, as undefined is not null, and are stopped by
  // the last two. A balance of 0 counts as typed, because nothing here tests for truthiness.
  const isReady = fields.some(({ amount }) => amount !== null) && first !== undefined && last !== undefined
  return (
    <Way n={2} title={translate('money.bank.q.typed')} desc={translate('money.bank.q.typed.desc')}>
      <div className="grid items-start gap-3 sm:grid-cols-[1fr_1fr_auto]">
        {fields.map(({ label, typed, type, amount }) => (
          <Field
            key={label}
            label={label}
            error={amount === undefined ? 'Write an amount, like 12,500.50 or −300.' : undefined}
          >
            <FormInput
              value={typed}
              placeholder="3,12,400.50"
              autoComplete="off"
              data-vexo-money=""
              onChange={type}
            />
          </Field>
        ))}
        <Button
          variant="outline"
          className="sm:mt-6"
          disabled={busy || !isReady}
          onClick={() =>
            act(() => rpc('acc.import.typed', id, { opening_p: first ?? null, closing_p: last ?? null }))
          }
        >
          {translate('money.bank.q.try')}
        </Button>
      </div>
    </Way>
  )
}

/**
 * Without `finance` the form is hidden and the description says so, but the rows already left out
 * are still listed with their reasons and names.
 */
function LeftRows({ statement: { id, problem, finance, excluded }, busy, act }: WaysProps) {
  // Read only when the component mounts, so it relies on the key that WaysOut is given to pick up
  // a new problem row.
  const [row, setRow] = useState(String(problem?.row ?? ''))
  const [reason, setReason] = useState('')
  // The row field keeps digits only, five at most: "12a" becomes "12" and "123456" becomes
  // "12345". Blank and 0 both give Number 0, which keeps the button disabled, as does a text that
  // isReason turns down.
  return (
    <Way
      n={3}
      title={translate('money.bank.q.exclude')}
      desc={translate(finance ? 'money.bank.q.exclude.desc' : 'money.bank.q.financeOnly')}
    >
      {finance && (
        <div className="grid items-start gap-3 sm:grid-cols-[6rem_1fr_auto]">
          <Field label={translate('money.bank.q.row')}>
            <FormInput
              inputMode="numeric"
              value={row}
              onChange={typed => setRow(typed.replaceAll(/\D/g, '').slice(0, 5))}
            />
          </Field>
          <Field label={translate('money.bank.q.reason')}>
            <FormInput
              value={reason}
              maxLength={300}
              placeholder="Printed twice by the bank"
              onChange={setReason}
            />
          </Field>
          <Button
            variant="outline"
            className="sm:mt-6"
            disabled={busy || !Number(row) || !isReason(reason)}
            onClick={() => act(() => rpc('acc.import.exclude', id, { row: Number(row), reason }))}
          >
            {translate('money.bank.q.try')}
          </Button>
        </div>
      )}
      {excluded.length > 0 && (
        <p className="text-compact text-muted">
          {excluded.map(left => `Row ${left.row}: ${left.reason} (${left.by_name})`).join(' · ')}
        </p>
      )}
    </Way>
  )
}
