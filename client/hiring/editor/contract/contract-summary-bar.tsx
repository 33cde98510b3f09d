/*
 * Sums up in one sticky line what a job's hires will sign, with a badge for what is still wrong
 * and buttons for the PDF preview and the contract itself. The sentence and the list of problems
 * are worked out from the editing state on each render; nothing is stored here. Readiness of the
 * extra documents comes from outside through `readinessOf` and counts as one problem however many
 * are affected.
 */
import { Eye } from 'lucide-react'
import { toast } from 'sonner'
import type { ContractLibraryData } from '../../../../model/hiring/contracts'
import { COUNTED_TERMS } from '../../../../model/hiring/job-contract'
import { firstName, joinNames } from '../../../../model/names'
import { plural } from '../../../../model/words'
import { errorOrRetry } from '../../../core/error-texts'
import { openFileData } from '../../../core/open-file'
import { rpc } from '../../../core/rpc'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { Spinner } from '../../../ui/spinner'
import { useIdempotentSubmit } from '../../../ui/use-idempotent-submit'
import type { JobTabProps } from '../editor-tabs'
import type { Readiness } from './use-extra-checks'
import { filledContract, type JobContractEditing } from './use-job-contract'

interface ContractSummaryBarProps extends JobTabProps {
  editing: JobContractEditing
  library: ContractLibraryData
  readinessOf(id: string): Readiness
  onOpen(id?: string): void
}

/** What the job's hires sign, in one line, and what is still wrong with it. */
export function ContractSummaryBar({
  editor,
  editing,
  library,
  readinessOf,
  onOpen,
}: ContractSummaryBarProps) {
  const { job } = editor
  const { contract, doc, terms, extra } = editing
  const { busy, run } = useIdempotentSubmit()
  // Has the server render the contract as filled in with this job's terms, so the preview shows
  // edits to the terms that are in the editing state. The file is opened from the returned base64,
  // and a failure ends in a toast.
  const openPdf = async () => {
    if (!doc) return
    try {
      const { b64 = '' } = await run(() =>
        rpc('hiring.contract.preview', filledContract(doc, terms), job.id, true),
      )
      const name = `${doc.name} for ${job.title || 'the job'} (preview).pdf`
      openFileData({ name, mime: 'application/pdf', b64 })
    } catch (failure) {
      toast.error(errorOrRetry(failure))
    }
  }
  // Without a contract there is nothing to warn about, even if extra documents or gaps are left in
  // the editing state.
  const problems = contract ? problemsOf(editing, extra.map(readinessOf)) : []
  return (
    <div
      data-tour="hc-summary"
      className="z-10 flex flex-wrap items-center gap-x-4 gap-y-2 border-line border-b bg-background py-3 md:sticky md:top-0"
    >
      <p className="min-w-0 grow basis-72 text-sm">
        {contract ? (
          <>
            <b className="font-semibold">{doc?.name ?? 'Contract'}</b>
            {doc && `, version ${doc.version}`}. {summaryOf(editing, library)}
          </>
        ) : (
          <>
            <b className="font-semibold">No contract.</b> They sign the standard joining agreement with an
            email code.
          </>
        )}
      </p>
      {problems.length > 0 && (
        <span title={problems.join('. ')}>
          <Badge tone="warn">
            {problems[0]}
            {problems.length > 1 && ` and ${problems.length - 1} more`}
          </Badge>
        </span>
      )}
      {doc && (
        <Button variant="outline" aria-label="PDF preview" disabled={busy} onClick={openPdf}>
          {busy ? <Spinner /> : <Eye />}
          <span className="max-sm:hidden">PDF preview</span>
        </Button>
      )}
      <Button
        variant="outline"
        data-tour="hc-amend"
        disabled={!contract}
        title={amendHint(Boolean(contract), library.canEdit)}
        onClick={() => onOpen(contract?.templateId)}
      >
        {library.canEdit ? 'Amend contract' : 'Open contract'}
      </Button>
    </div>
  )
}

function summaryOf({ signers, doc, terms, extra }: JobContractEditing, library: ContractLibraryData) {
  // A term counts as filled when its value is truthy, so an empty text or a 0 does not. Only the
  // terms in COUNTED_TERMS matter, both for this number and for the total after "of".
  const filled = COUNTED_TERMS.filter(term => terms[term]).length
  // Parts that don't apply come out as 0, false or undefined and are filtered out before joining.
  // With nobody signing and no extra documents, the sentence starts with the seal and letterhead
  // and ends with the terms.
  const parts = [
    signers.length && `Signed by ${joinNames(signers.map(({ name }) => firstName(name)))}`,
    doc && brandText(Boolean(doc.layout.seal && library.hasSeal), doc.layout.header || doc.layout.footer),
    `${filled} of ${COUNTED_TERMS.length} terms`,
    extra.length && `${extra.length} more to sign`,
  ]
  return `${parts.filter(Boolean).join(', ')}.`
}

/**
 * The caller passes `seal` as true only if the layout asks for it and the company has one. A
 * header or a footer alone is enough for `letterhead`.
 */
function brandText(seal: boolean, letterhead: boolean) {
  if (seal) return letterhead ? 'seal and letterhead on' : 'seal on'
  return letterhead ? 'letterhead on' : 'no seal or letterhead'
}

/**
 * The order is the ranking, because the badge spells out the first entry and only counts the
 * others. Low pay together with one unfilled field gives two entries and reads "Pay under the
 * legal minimum and 1 more". The badge's title lists them all.
 */
function problemsOf({ signers, gaps, doc, preview }: JobContractEditing, others: Readiness[]) {
  // Other tones, such as that of a check still under way, are not held against the contract. One
  // such document gives "needs attention", two give "need attention".
  const unready = others.filter(({ tone }) => tone === 'warn' || tone === 'bad').length
  // Conditions that don't hold leave false, 0 or undefined behind, and the filter at the end keeps
  // just the texts. `some` is false for an empty list, so "Nobody signs yet" and "A signature is
  // missing" never appear together.
  return [
    Boolean(preview?.lowPay) && 'Pay under the legal minimum',
    unready && `${plural(unready, 'document')} ${unready === 1 ? 'needs' : 'need'} attention`,
    doc && !signers.length && 'Nobody signs yet',
    signers.some(({ hasImage }) => !hasImage) && 'A signature is missing',
    gaps.length && `${plural(gaps.length, 'field')} not filled`,
  ].filter(problem => typeof problem === 'string')
}

/**
 * Explains the button beside it, including why it is disabled when no contract is picked.
 */
function amendHint(hasContract: boolean, canEdit: boolean) {
  if (!hasContract) return 'Pick a contract first'
  return canEdit
    ? 'Open this contract in the builder to change its wording, signing or letterhead'
    : 'Read this contract. Owners and People admins change the library.'
}
