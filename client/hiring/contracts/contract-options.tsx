/*
 * Offers to withdraw an unsigned contract, void a signed one, or issue a corrected version of it.
 * A menu choice is remembered as a step and a contract, which opens a dialog that asks for the
 * reason. The reason goes to the server, and its answer, the new list of contracts, is handed to
 * the parent. Wording is kept in three constants at the end, chosen by step and status.
 */
import { Ellipsis } from 'lucide-react'
import { Fragment, useState } from 'react'
import { toast } from 'sonner'
import type { ApplicantContract } from '../../../model/hiring/contracts'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { FormModal } from '../../ui/form/form-modal'
import { ReasonForm } from '../../ui/form/reason-form'

interface ContractOptionsProps {
  application: string
  contracts: ApplicantContract[]
  /**
   * Needed for whatever touches a signed contract, both voiding and correcting. Withdrawing an
   * unsigned one is offered without it.
   */
  runs: boolean
  /**
   * Gets the server's answer as the whole new list, not just the contract that changed.
   */
  onChanged(contracts: ApplicantContract[]): void
}

/**
 * The step is also the last part of the server call's name, as in hiring.contract.reissue, so
 * renaming a value here changes which call is made. Voiding has no step of its own: it is a
 * withdrawal of an accepted contract.
 */
interface Asked {
  step: 'withdraw' | 'reissue'
  contract: ApplicantContract
}

/** What takes a contract back or replaces it, each time with a reason. */
export function ContractOptions({ application, contracts, runs, onChanged }: ContractOptionsProps) {
  const [asked, setAsked] = useState<Asked>()
  // Withdrawn contracts have nothing left to take back, so they get no entry.
  const active = contracts.filter(({ status }) => status !== 'withdrawn')
  // No menu at all when it would be empty: no active contracts, or only accepted ones without
  // runs. One unsigned contract is enough to show it.
  if (!active.some(({ status }) => status !== 'accepted' || runs)) return null
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon" aria-label="Contract options">
            <Ellipsis />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          {active.map((contract, at) => {
            // An unsigned contract offers only "Withdraw…". A signed one, given runs, offers
            // voiding, and a correction too unless isPast is set.
            const isSigned = contract.status === 'accepted'
            return (
              <Fragment key={contract.id}>
                {at > 0 && <DropdownMenuSeparator />}
                {active.length > 1 && <DropdownMenuLabel>{contract.name}</DropdownMenuLabel>}
                {isSigned && runs && !contract.isPast && (
                  <DropdownMenuItem onSelect={() => setAsked({ step: 'reissue', contract })}>
                    Issue a corrected version…
                  </DropdownMenuItem>
                )}
                {(!isSigned || runs) && (
                  <DropdownMenuItem
                    className="text-bad"
                    onSelect={() => setAsked({ step: 'withdraw', contract })}
                  >
                    {isSigned ? 'Void with a reason…' : 'Withdraw…'}
                  </DropdownMenuItem>
                )}
              </Fragment>
            )
          })}
        </DropdownMenuContent>
      </DropdownMenu>
      {asked && (
        <ReasonDialog
          {...asked}
          application={application}
          onChanged={onChanged}
          onClose={() => setAsked(undefined)}
        />
      )}
    </>
  )
}

interface ReasonDialogProps extends Asked, Pick<ContractOptionsProps, 'application' | 'onChanged'> {
  onClose(): void
}

function ReasonDialog({ step, contract, application, onChanged, onClose }: ReasonDialogProps) {
  const { id, name, status } = contract
  // Reissue is tested first, since a contract being corrected is accepted as well and would
  // otherwise get the voiding text. Withdrawing an accepted one gives VOIDING, any other status
  // WITHDRAWAL.
  const { title, body, kept, placeholder, label, done } =
    step === 'reissue' ? CORRECTION : status === 'accepted' ? VOIDING : WITHDRAWAL
  return (
    <FormModal open onClose={onClose} title={title(name)} desc={body}>
      <ReasonForm
        question="Reason"
        hint={kept}
        placeholder={placeholder}
        label={label}
        destructive={step === 'withdraw'}
        maxLength={400}
        run={reason => rpc(`hiring.contract.${step}`, application, id, reason)}
        onClose={onClose}
        onDone={next => {
          onChanged(next)
          toast.success(done)
        }}
      />
    </FormModal>
  )
}

/**
 * The dialog reads the same six keys from each of the three constants, so a key added for one is
 * needed in all. The title is a function because it holds the contract's name.
 */
const WITHDRAWAL = {
  title: (name: string) => `Withdraw ${name}?`,
  body: "It's taken back before they sign, and nothing new is sent in its place. They're emailed that it's withdrawn.",
  kept: 'Nothing is deleted: the record, its signing details and any signed PDF stay, marked withdrawn with your reason.',
  placeholder: 'For example: offer changed, a new one follows',
  label: 'Withdraw',
  done: 'Withdrawn. It stays on record with your reason.',
}

/**
 * Takes title, kept, label and done from WITHDRAWAL, so editing those there changes both dialogs.
 * The spread has to stay first, or it would overwrite the two texts below.
 */
const VOIDING = {
  ...WITHDRAWAL,
  body: "It was signed. It stops counting as their contract and nothing new is sent. Use this when it was issued in error or they won't be joining.",
  placeholder: 'For example: issued in error',
}

const CORRECTION = {
  title: (name: string) => `Issue a corrected ${name}?`,
  body: "Fix the contract or the job's terms first. The signed one is replaced by the contract's current version with the job's current terms, and they read and accept it again.",
  kept: 'The signed copy, its fingerprint and when and where it was accepted are kept, marked replaced with your reason.',
  placeholder: 'What was wrong, for example: probation should be 3 months',
  label: 'Issue corrected version',
  done: "Corrected version sent. They're told to read and accept it.",
}
