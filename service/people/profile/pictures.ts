/*
 * Decides which face a person shows: the drawn figure or an uploaded photo. Both are kept side by
 * side on the record, and showsPhoto tells which one is in use. chooseFigure and changePhoto check
 * the caller's scope first; keepPhoto doesn't, so whoever calls it directly must have settled that
 * already.
 */
import type { FigureChoice } from '../../../model/people/face'
import type { ChangeCall } from '../../kernel/call'
import { dropFile, keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { refuse } from '../../kernel/refusal'
import { People } from '../people'
import { scopeOf } from '../scope'

/** Without a figure, the one drawn for them shows again. */
export function chooseFigure(call: ChangeCall, person: string, figure?: FigureChoice | null) {
  checkOwnPicture(call, person)
  const { photo } = call.records(People).need(person)
  // Asking for 'photo' while none is stored leaves showsPhoto false, so the figure stays.
  call.records(People).change(person, {
    figure: figure ?? undefined,
    showsPhoto: figure?.use === 'photo' && Boolean(photo),
  })
}

export function changePhoto(call: ChangeCall, person: string, photo: ReceivedFile) {
  checkOwnPicture(call, person)
  keepPhoto(call, person, photo)
}

export function keepPhoto(call: ChangeCall, person: string, received: ReceivedFile) {
  const before = call.records(People).need(person).photo
  const file = keepFile(call, received, { owner: `person:${person}`, access: 'face' })
  call.records(People).change(person, { photo: file.id, showsPhoto: true })
  // Dropped last, when the record already points to the new file.
  if (before) dropFile(call, before)
}

function checkOwnPicture(call: ChangeCall, person: string) {
  if (!['all', 'self'].includes(scopeOf(call, person))) refuse("You can't change this picture.", 'forbidden')
}
