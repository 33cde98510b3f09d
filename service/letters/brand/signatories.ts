/*
 * Keeps who may sign letters, with the signature as a separate stored picture that the record
 * points to by id. Each change answers the whole list again, with pictures as data URLs. A new
 * signatory starts without a signature, and saveSignature adds it once there is an id.
 */
import type { Signatory as ShownSignatory } from '../../../model/letters/letter'
import type { SignatoryDraft } from '../../../model/letters/setup-methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { pictureUrl, replacePicture } from './pictures'

/** Signs letters for the company. */
interface Signatory {
  name: string
  title: string
  /** id of the stored signature */
  image: string
  /** templates that they sign unless somebody picks another */
  defaultFor: string[]
}

export const Signatories = kind<Signatory>('signatory', { area: 'letters', history: true })

const MOST = 8

/** In the order in which they were added. */
export const signatories = (call: ReadCall): ShownSignatory[] =>
  call
    .records(Signatories)
    .find()
    .map(({ id, name, title, image, defaultFor }) => ({
      id,
      name,
      title,
      image: pictureUrl(call, image),
      defaultFor,
    }))

export function saveSignatory(call: ChangeCall, { id, ...fields }: SignatoryDraft) {
  const records = call.records(Signatories)
  // The limit holds for new ones only: with 7 there an eighth is added, with 8 a ninth is refused,
  // and changing one of the 8 still works.
  if (id) records.change(id, fields)
  else if (records.count() < MOST) records.add({ ...fields, image: '' })
  else refuse(`A company has up to ${MOST} signatories. Remove one before you add another.`)
  return signatories(call)
}

export function saveSignature(call: ChangeCall, id: string, picture: string) {
  const { image } = call.records(Signatories).need(id)
  // The old picture is removed and the new id written in one step, so the record never points to a
  // removed picture.
  call.records(Signatories).change(id, { image: replacePicture(call, image, picture) })
  return signatories(call)
}

/** Letters that they signed keep their signature. */
export function removeSignatory(call: ChangeCall, id: string) {
  // Without a new picture this only removes the old one. It comes first because the record holds
  // the picture's id.
  replacePicture(call, call.records(Signatories).need(id).image)
  call.records(Signatories).remove(id)
  return signatories(call)
}
