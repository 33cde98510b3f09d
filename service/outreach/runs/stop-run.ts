import type { ChangeCall } from '../../kernel/call'
import type { Rec } from '../../kernel/store/kind'
import { Runs, type StoredRun } from './runs'

/** Nothing more goes out in it; a call that rings just now still brings its result. */
export function stopRun(call: ChangeCall, { id, status }: Rec<StoredRun>, stopReason: string) {
  if (status === 'active' || status === 'waiting')
    call.records(Runs).change(id, { status: 'stopped', due: '', stopReason })
}
