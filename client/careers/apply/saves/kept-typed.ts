import { deviceStorage, readKept } from '../../../core/device-storage'
import type { TypedSave } from './save'

const keyOf = (application: string, question = '') => `vkx.capp:${application}:${question}`

/** What was typed stands on the device with each letter, as a phone may go out at any moment. */
export const keepTyped = (application: string, save: TypedSave) =>
  deviceStorage.set(keyOf(application, save.question), JSON.stringify(save))

export const forgetTyped = (application: string, question: string) =>
  deviceStorage.set(keyOf(application, question), '')

export const keptTyped = (application: string) =>
  deviceStorage
    .keys()
    .filter(key => key.startsWith(keyOf(application)))
    .flatMap(key => readKept<TypedSave>(key) ?? [])
