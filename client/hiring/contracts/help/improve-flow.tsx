/*
 * Runs one improvement job over the contract and swaps what the window holds as that job moves
 * along. The hook supplies an id, the latest job state and an error; an error wins over anything
 * else, a finished job opens the suggestions, and until then the progress view stands. Accepted
 * text leaves through onUse.
 */
import type { AssistAction, AssistJob } from '../../../../model/hiring/contract-help'
import type { ContractDraft, ContractLibraryData } from '../../../../model/hiring/contracts'
import type { AnswerOf } from '../../../../model/rpc'
import { AssistFailure, AssistFrame, AssistProgress } from './assist-frame'
import { Suggestions } from './suggestions'
import { useAssistJob } from './use-assist-job'

export type UseText = (text: AnswerOf<'hiring.contract.sortApply'>) => void

export interface ImproveFlowProps {
  contract: ContractDraft
  actions: AssistAction[]
  library: ContractLibraryData
  onClose(): void
  onUse: UseText
}

/** Vexo looks through a contract, and the person takes what they like of what it found. */
export function ImproveFlow(props: ImproveFlowProps) {
  const { contract, actions, onClose } = props
  // The object is new on each render, which is harmless here because the hook starts its job once
  // per mount and doesn't watch its argument.
  const { id, job, error } = useAssistJob({ doc: contract.doc, kind: contract.kind, actions })
  return (
    <AssistFrame title="Improve with Vexo" onClose={onClose}>
      {error ? (
        <AssistFailure message={error} onBack={onClose} />
      ) : job.status === 'done' ? (
        <Suggestions {...props} id={id} job={job as AssistJob} />
      ) : (
        <AssistProgress
          title="Vexo is reading your contract"
          note="It suggests small edits you can accept or reject one by one. Long documents go a part at a time, and nothing you wrote is removed."
          job={job}
        />
      )}
    </AssistFrame>
  )
}
