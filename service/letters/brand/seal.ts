import type { SealState } from '../../../model/letters/setup-methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { changeSettings, letterSettings } from '../settings'
import { pictureUrl, replacePicture } from './pictures'

export function sealState(call: ReadCall): SealState {
  const seal = pictureUrl(call, letterSettings(call).seal)
  return { seal, sealFrom: seal ? 'letters' : '' }
}

/** Without a picture, letters go out without one. */
export function setSeal(call: ChangeCall, picture?: string) {
  changeSettings(call, { seal: replacePicture(call, letterSettings(call).seal, picture) })
  return sealState(call)
}
