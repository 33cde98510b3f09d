import type { ReadCall } from '../../kernel/call'
import { Runs } from '../months/month-records'
import { Profiles } from './profile-records'

/** Whether somebody prepared a month, or said what anybody is paid: everybody has a profile, most of them empty at first. */
export const holdsSalaries = (call: ReadCall) =>
  Boolean(call.records(Runs).first({})) ||
  call
    .records(Profiles)
    .find()
    .some(({ amounts }) => Object.values(amounts).some(Boolean))
