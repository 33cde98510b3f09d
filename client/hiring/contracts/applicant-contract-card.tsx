/*
 * Shows the contracts sent to one applicant: their names or version, how far signing has come,
 * what is missing, and buttons to view, download or send again. The list is loaded by application,
 * and what changes it hands a new list to setData, which redraws the card without another load.
 * The first contract speaks for the rest where one sender, signature or withdrawal is shown. Steps
 * runs its requests through useStep, and while one is busy the buttons for the others are
 * disabled.
 */
import { Ban, Download, FileCheck, FileText } from 'lucide-react'
import { toast } from 'sonner'
import type { ApplicantContract } from '../../../model/hiring/contracts'
import { joinNames } from '../../../model/names'
import { useApp } from '../../core/app-context'
import { useAuth } from '../../core/auth'
import { ownDateTime } from '../../core/device-dates'
import { downloadFileData, openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { NoteBox } from '../../ui/note-box'
import { Spinner } from '../../ui/spinner'
import { ContractOptions } from './contract-options'
import { ContractProgress } from './contract-progress'

interface ApplicantContractCardProps {
  application: string
  job: string
}

/** Where the contracts of somebody who was approved stand; nothing for jobs without any. */
export function ApplicantContractCard({ application, job }: ApplicantContractCardProps) {
  // they may also void and correct what is signed
  const runs = Boolean(useAuth()?.boot.hiring?.canCreate)
  const { data: contracts = [], setData } = useLoaded(
    () => rpc('hiring.contract.sent', application),
    [application],
  )
  const [first] = contracts
  // Nothing has come yet or there are none. It also guards the lines below, as every is true of an
  // empty list and would call that withdrawn.
  if (!first) return null
  // Two documents that lack the same thing name it once.
  const gaps = [...new Set(contracts.flatMap(one => one.gaps))]
  const isOver = contracts.every(({ status }) => status === 'withdrawn')
  // With two documents, one accepted and one still open, this and isOver are both false: progress
  // shows, and sending again stays possible.
  const isSigned = !isOver && contracts.every(({ status }) => status === 'accepted')
  const Icon = isOver ? Ban : FileCheck
  return (
    <section aria-label="Contracts" className="grid gap-4 rounded-lg border border-line bg-card p-4 md:p-5">
      <header className="flex items-start gap-3">
        <Icon
          aria-hidden="true"
          className={first.status === 'accepted' ? 'size-5 shrink-0 text-good' : 'size-5 shrink-0 text-muted'}
        />
        <div className="min-w-0 grow">
          <h2 className="font-semibold text-base">{titleOf(contracts, isOver)}</h2>
          <p className="text-compact text-muted">
            {contracts.length > 1 ? contracts.map(({ name }) => name).join(', ') : `Version ${first.version}`}
            {first.sentBy && ` · sent by ${first.sentBy}`}
          </p>
        </div>
        <ContractOptions application={application} contracts={contracts} runs={runs} onChanged={setData} />
      </header>
      {isOver ? (
        <p className="text-sm">{withdrawnText(first)}</p>
      ) : (
        <ContractProgress first={first} count={contracts.length} isSigned={isSigned} />
      )}
      {gaps.length > 0 && (
        <NoteBox>
          They can't accept it yet: {joinNames(gaps)} {gaps.length > 1 ? 'are' : 'is'} missing. Fill that in
          under Terms, save the job, and send it again.
        </NoteBox>
      )}
      {isSigned && <p className="text-compact text-muted">{signedText(first, contracts.length)}</p>}
      <Steps {...{ application, job, contracts }} canSend={!isOver && !isSigned} onChanged={setData} />
    </section>
  )
}

function titleOf(contracts: ApplicantContract[], isOver: boolean) {
  // A single document goes by its own name, so isOver shows only in the title of several.
  if (contracts.length < 2) return contracts[0]?.name
  return `${contracts.length} documents ${isOver ? 'withdrawn' : 'to sign'}`
}

function withdrawnText({ withdrawnBy, withdrawnAt, withdrawnReason, acceptedAt }: ApplicantContract) {
  const by = withdrawnBy && ` by ${withdrawnBy}`
  const on = withdrawnAt && ` on ${ownDateTime(withdrawnAt)}`
  // The sentence brings its own full stop, so one at the end of the reason goes: with no name or
  // date, 'Wrong salary.' reads “Withdrawn: Wrong salary. It is kept on record.”
  const why = withdrawnReason && `: ${withdrawnReason.replace(/\.$/, '')}`
  return `Withdrawn${by}${on}${why}. ${acceptedAt ? 'The signed copy is' : 'It is'} kept on record.`
}

function signedText({ acceptedName, acceptedIp, hash }: ApplicantContract, count: number) {
  const from = acceptedIp && ` from ${acceptedIp}`
  return `Signed by ${acceptedName}${from}. Fingerprint ${hash.slice(0, 12)}… The signed ${count > 1 ? 'PDFs are' : 'PDF is'} in their documents.`
}

interface StepsProps extends ApplicantContractCardProps {
  contracts: ApplicantContract[]
  canSend: boolean
  onChanged(contracts: ApplicantContract[]): void
}

function Steps({ application, job, contracts, canSend, onChanged }: StepsProps) {
  const { go } = useApp()
  const { busy, step } = useStep()
  // Asked for on each click, for viewing and downloading alike; nothing is kept here in between.
  const load = (id: string) => rpc('hiring.contract.pdf', application, id)
  const sendAgain = async () => {
    // Asked first because its warning goes into the question. Should this fail, the text is empty
    // and the question comes without it, rather than blocking the sending.
    const lowPay = await rpc('hiring.contract.toSend', application).then(
      next => next.lowPay,
      () => '',
    )
    const isSure = await ask({
      title: 'Send the contract again?',
      body: `It goes out with the job's current contract and terms. The one they have now is withdrawn, and they're emailed to read the new one.${lowPay && ` ${lowPay}`}`,
      confirm: 'Send again',
      tone: 'warn',
    })
    // Up to here nothing was sent, so saying no leaves the contract they have as it is.
    if (!isSure) return
    await step('send', async () => {
      // The answer becomes the card's list before the toast; if the request fails, neither
      // happens.
      onChanged(await rpc('hiring.contract.send', application, {}))
      toast.success("Sent again. They're emailed that it's ready to read.")
    })
  }
  // A document without download gets no buttons. The spinner goes by the contract's id, so it
  // turns only on the View button that was pressed; downloads share one name and show none.
  return (
    <div className="flex flex-wrap gap-2">
      {contracts
        .filter(({ download }) => download)
        .map(({ id, name, acceptedAt }) => (
          <span key={id} className="flex">
            <Button
              variant="outline"
              title={`View ${name}`}
              disabled={Boolean(busy)}
              className="rounded-r-none"
              onClick={() => step(id, async () => openFileData(await load(id)))}
            >
              {busy === id ? <Spinner /> : <FileText />}
              {contracts.length > 1
                ? `${contractShortName(name)}${acceptedAt && ' (signed)'}`
                : `${acceptedAt ? 'Signed' : 'Draft'} PDF`}
            </Button>
            <Button
              variant="outline"
              size="icon"
              title="Download"
              aria-label={`Download ${name}`}
              disabled={Boolean(busy)}
              className="rounded-l-none border-l-0"
              onClick={() => step('download', async () => downloadFileData(await load(id)))}
            >
              <Download />
            </Button>
          </span>
        ))}
      {canSend && (
        <>
          <Button variant="outline" disabled={Boolean(busy)} onClick={sendAgain}>
            {busy === 'send' && <Spinner />}
            Send again
          </Button>
          <Button variant="ghost" onClick={() => go('hiring.job', { id: job, tab: 'contract' })}>
            Terms
          </Button>
        </>
      )}
    </div>
  )
}

/**
 * The first two words, which keeps the buttons short when there are several: 'Employment contract
 * for drivers' gives 'Employment contract'.
 */
const contractShortName = (name: string) => name.split(/\s+/).slice(0, 2).join(' ')
