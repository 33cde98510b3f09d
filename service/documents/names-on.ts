import type { ReadCall } from '../kernel/call'
import { Files } from '../kernel/files/stored-file'
import { everyone } from '../people'

/** What a document is found by beside what it says: its file, and whom it is about. */
export const namesOn = (call: ReadCall, { file = '', personId }: { file?: string; personId: string }) =>
  [call.records(Files).get(file)?.name, everyone(call).nameOf(personId)].filter(name => name !== undefined)
