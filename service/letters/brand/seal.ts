/*
 * Keeps the seal for letters in their settings, and shows the one from pay while letters have none
 * of their own.
 */
import type { SealState } from '../../../model/letters/setup-methods'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { changeSettings, letterSettings } from '../settings'
import { pictureUrl, replacePicture } from './pictures'

export function sealState(call: ReadCall): SealState {
  const own = pictureUrl(call, letterSettings(call).seal)
  if (own) return { seal: own, sealFrom: 'letters' }
  // Only the first module that offers a pay seal is asked; if it has none, both fields are empty.
  const seal = call.modules.list.find(module => module.paySeal)?.paySeal?.(call) ?? ''
  return { seal, sealFrom: seal ? 'pay' : '' }
}

/** Without a picture, letters go out without one. */
export function setSeal(call: ChangeCall, picture?: string) {
  changeSettings(call, { seal: replacePicture(call, letterSettings(call).seal, picture) })
  return sealState(call)
}
