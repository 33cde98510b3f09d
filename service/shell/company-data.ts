import type { CompanyData } from '../../model/shell/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { kind, ownPart, type Rec } from '../kernel/store/kind'

/** Who took the company's data with them, and when. */
export const DataDownloads = kind<{ by: string; at: string }>('data_download', { area: null })

export function beginDownload(call: ChangeCall): CompanyData {
  call.records(DataDownloads).add({ by: call.me.id, at: call.now.toISOString() })
  return { company: companyDetails(call).name, records: {} }
}

/** Sealed texts stay behind: they are opened one by one, each with a reason. */
export function allRecords(call: ReadCall): CompanyData['records'] {
  const kinds = call.modules.kinds.filter(({ download = true }) => download)
  return call.company.db.snapshot(() =>
    Object.fromEntries(kinds.map(kind => [kind.name, call.records(kind).find().map(withoutSealed)])),
  )
}

function withoutSealed(record: Rec<object>) {
  return JSON.parse(JSON.stringify(ownPart(record), (_name, value) => (value?.sealed ? undefined : value)))
}
