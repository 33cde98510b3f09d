/*
 * Keeps the library of contracts, where an edit counts as a new version only if the name, text,
 * layout or signers differ. Saving, copying and adding end in the Contracts record, and each
 * numbered state is also written to ContractVersions through keepVersion. The contract is written
 * first, since the kept version takes its id, number, author and time from the stored record.
 */
import { isDeepStrictEqual } from 'node:util'
import { type ContractSave, USUAL_LAYOUT } from '../../../model/hiring/contracts'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { Contracts, ContractVersions, type StoredContract } from './contracts'
import { signersOf } from './signers'

/** Makes a contract, or keeps what was changed: as a new version where it reads, looks or is signed otherwise. */
export function saveContract(call: ChangeCall, { id, rev, note = '', ...sent }: ContractSave) {
  if (!id) return addContract(call, { layout: USUAL_LAYOUT, summary: '', ...sent }, note)
  const before = call.seen(Contracts).need(id)
  if (before.archived) refuse('Bring this contract back from the archive before you change it.')
  // who was picked for it is no change of theirs
  const shown = { ...before, signers: signersOf(call, before).map(signer => signer.id) }
  // A part that wasn't sent counts as unchanged. Signers are compared as resolved, so sending the
  // id of the default signer makes no new version. At version 3, another doc gives 3 + 1 = 4,
  // while a new summary alone is saved and stays at 3.
  const isNewVersion = (['name', 'doc', 'layout', 'signers'] as const).some(
    part => sent[part] !== undefined && !isDeepStrictEqual(sent[part], shown[part]),
  )
  const saved = call.records(Contracts).save({
    ...before,
    ...sent,
    ...signature(call),
    version: before.version + Number(isNewVersion),
    rev: rev ?? before.rev,
  })
  if (isNewVersion) keepVersion(call, saved, note)
  return saved
}

/** For another job, to be changed by itself. */
export function copyContract(call: ChangeCall, id: string) {
  const { name, kind, summary, doc, layout, signers } = call.seen(Contracts).need(id)
  // The name has room for 120 characters: up to 113 fit with the seven of “ (copy)”, and a longer
  // one is cut at the end. Signers are left out when none were chosen, so the copy goes on
  // following the default.
  const copy = {
    name: `${name} (copy)`.slice(0, 120),
    kind,
    summary,
    doc,
    layout,
    ...(signers && { signers }),
  }
  return addContract(call, copy, `Copied from ${name}`)
}

export function archiveContract(call: ChangeCall, id: string, archived: boolean) {
  call.seen(Contracts).need(id)
  call.records(Contracts).change(id, { archived })
  return { archived }
}

type Beginning = Omit<StoredContract, 'version' | 'archived' | 'seeded' | 'by' | 'at'>

function addContract(call: ChangeCall, contract: Beginning, note: string) {
  // Spread after the contract, so a copy starts at 0 too, and its first change makes version 1.
  const state = { version: 0, archived: false, seeded: false }
  const added = call.records(Contracts).add({ ...contract, ...state, ...signature(call) })
  keepVersion(call, added, note)
  return added
}

const signature = (call: ChangeCall) => ({ by: call.me.id, at: call.now.toISOString() })

export function keepVersion(call: ChangeCall, contract: Rec<StoredContract>, note = '') {
  const { id, name, doc, layout, signers, version, by, at } = contract
  call
    .records(ContractVersions)
    .add({ contract: id, name, doc, layout, ...(signers && { signers }), version, note, by, at })
}
