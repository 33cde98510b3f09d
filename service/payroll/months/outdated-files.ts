import type { ChangeCall } from '../../kernel/call'
import type { StoredRun } from './month-records'

/** What changes a month's pay leaves its files telling the tax office what stood there before. */
export function outdateFiles(call: ChangeCall, { files }: StoredRun): Pick<StoredRun, 'files'> {
  if (!files) return {}
  call.tell('payroll.filesOutdated', { document: files.document })
  return { files: { ...files, isOutdated: true } }
}
