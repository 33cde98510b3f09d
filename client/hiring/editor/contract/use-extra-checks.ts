/*
 * Tells how ready each further document of a job is under the terms now typed. The papers are
 * fetched first, then each is previewed with the settled terms, and the returned function turns
 * the result for an id into a text and a tone.
 */
import { sortMissing } from '../../../../model/hiring/contract-fields'
import type { ContractDoc, ContractLibraryData } from '../../../../model/hiring/contracts'
import type { ContractTerms } from '../../../../model/hiring/job-contract'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import type { Tone } from '../../../ui/tones'
import { useSettled } from '../../../ui/use-settled'
import type { JobEditor } from '../use-job-editor'
import { filledContract } from './use-job-contract'

/**
 * A failure is kept as a value, since a rejection would make Promise.all lose the other documents'
 * results too.
 */
type Check = { gaps: string[]; signers: number } | 'failed'

export interface Readiness {
  text: string
  tone: Tone
}

const PAUSE = 350

/** How ready each further document of a job is, by its id. */
export function useExtraChecks({ job }: JobEditor, library: ContractLibraryData) {
  const { terms, extra = [] } = job.settings.contract ?? {}
  // Without the wait, each change of a term would send a preview request for every paper.
  const settled = useSettled(terms, PAUSE)
  const known = library.templates.filter(({ id }) => extra.includes(id))
  // the papers stay the same while terms are typed
  const papers = useLoaded(
    () => Promise.all(known.map(({ id }) => rpc('hiring.contract.get', id).catch(() => id))),
    [extra.join(), library],
    { live: false },
  )
  // A string among the papers is the id of one that couldn't be fetched. Until results arrive the
  // map is empty, which reads as "Checking…".
  const { data: checks = new Map<string, Check>() } = useLoaded(
    async () =>
      new Map(
        await Promise.all(
          (papers.data ?? []).map(
            async (paper): Promise<[string, Check]> =>
              typeof paper === 'string' ? [paper, 'failed'] : [paper.id, await check(paper, job.id, settled)],
          ),
        ),
      ),
    [papers.data, settled],
    { live: false },
  )
  // The order ranks the problems: a missing signatory hides any gaps, so "Ready" needs both a
  // signer and no gaps.
  return (id: string): Readiness => {
    const one = known.find(template => template.id === id)
    if (!one) return { text: 'Not in the library any more', tone: 'bad' }
    if (one.archived) return { text: 'Archived', tone: 'bad' }
    const found = checks.get(id)
    if (!found) return { text: 'Checking…', tone: 'neutral' }
    if (found === 'failed') return { text: "Couldn't check it", tone: 'warn' }
    if (!found.signers) return { text: 'Missing signatory', tone: 'warn' }
    if (!found.gaps.length) return { text: 'Ready', tone: 'good' }
    // Three gaps show as the first two and an ellipsis.
    const more = found.gaps.length > 2 ? '…' : ''
    return { text: `Needs fields: ${found.gaps.slice(0, 2).join(', ')}${more}`, tone: 'warn' }
  }
}

async function check(doc: ContractDoc, job: string, terms: ContractTerms | undefined): Promise<Check> {
  try {
    const { missing, signers } = await rpc('hiring.contract.preview', filledContract(doc, terms), job)
    return { gaps: sortMissing(missing, doc.kind).gaps, signers: signers.length }
  } catch {
    return 'failed'
  }
}
