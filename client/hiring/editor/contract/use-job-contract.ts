import { sortMissing } from '../../../../model/hiring/contract-fields'
import type {
  ContractDoc,
  ContractLibraryData,
  ContractSummary,
  PreviewedContract,
} from '../../../../model/hiring/contracts'
import {
  type ContractTerms,
  chooseContract,
  type JobContract,
  withExtra,
  withTerms,
} from '../../../../model/hiring/job-contract'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { useSettled } from '../../../ui/use-settled'
import type { JobEditor } from '../use-job-editor'

export type JobContractEditing = ReturnType<typeof useJobContract>

const PAUSE = 350

/** The contract that a job's hires are sent, with what of it is still to be filled in. */
export function useJobContract({ job, change }: JobEditor, library: ContractLibraryData) {
  const { contract } = job.settings
  const id = contract?.templateId
  const { data: loaded, reload } = useLoaded(
    async () => (id ? rpc('hiring.contract.get', id) : undefined),
    [id],
    { live: false },
  )
  const doc = loaded?.id === id ? loaded : undefined
  const terms = useSettled(contract?.terms, PAUSE)
  const { data: preview } = useLoaded(
    async () => (doc ? rpc('hiring.contract.preview', filledContract(doc, terms), job.id) : undefined),
    // what the other tabs tell of the job is read once it's saved
    [doc, terms, job.id, job.updatedAt],
    // one that fails leaves the last: no gaps would read as a contract that is ready
    { live: false, lasting: true },
  )
  const { data: grade } = useLoaded(() => rpc('grades.job.get', job.id), [job.id], { live: false })
  const set = (next?: JobContract) =>
    change(now => {
      const { contract: _before, ...settings } = now.settings
      return { settings: { ...settings, ...(next && { contract: next }) } }
    })
  return {
    contract,
    terms: contract?.terms ?? {},
    extra: contract?.extra ?? [],
    /** how the offer of the job's grade divides */
    offered: grade?.split?.lines ?? [],
    doc,
    preview: doc && preview,
    ...sortMissing(preview?.missing ?? [], doc?.kind ?? ''),
    signers: (doc?.signers ?? []).flatMap(id => library.signatories.find(one => one.id === id) ?? []),
    reload,
    choose: (one?: Pick<ContractSummary, 'id' | 'kind'>) => set(one && chooseContract(job, one)),
    setTerms: (part: Parameters<typeof withTerms>[1]) => contract && set(withTerms(contract, part)),
    setExtra: (extra: string[]) => contract && set(withExtra(contract, extra)),
  }
}

export const filledContract = (
  { name, kind, doc, layout, signers }: ContractDoc,
  terms: ContractTerms | undefined,
): PreviewedContract => ({ name, kind, doc, layout, signers, ...(terms && { terms }) })
