/*
 * Writes the company's records out as one JSON text. `beginDownload` comes first: it notes who
 * takes the data, tells the owners and returns the head, whose name and `leftOut` go on to
 * `writeRecords`. That generator yields the text piece by piece, kind by kind, from a single
 * moment of the database. Private kinds, sealed values and whatever a module holds back through
 * `shownInDownload` are left out on the way.
 */
import type { CompanyData } from '../../model/shell/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails } from '../kernel/company-details'
import { Files } from '../kernel/files/stored-file'
import type { ShownInDownload } from '../kernel/module'
import { type Kind, kind, ownPart, type Rec } from '../kernel/store/kind'
import { Records } from '../kernel/store/records'
import { tellOwners } from '../people'

/** Who took the company's data with them, and when. */
export const DataDownloads = kind<{ by: string; at: string }>('data_download', { area: null })

export function beginDownload(call: ChangeCall): CompanyData {
  call.records(DataDownloads).add({ by: call.me.id, at: call.now.toISOString() })
  tellOwners(
    call,
    `${call.me.name} is downloading all data of the company. If nobody should have, sign out their devices and look at who is an owner.`,
  )
  return { company: companyDetails(call).name, leftOut: LEFT_OUT, records: {} }
}

const LEFT_OUT = [
  'Secret keys, such as those of connected services and of devices.',
  'Identity, tax and account numbers, which are sealed. Open them in People, one by one.',
  'Messages in Chat, and what else only those read whom it is for.',
  'The files themselves. Download them in Documents.',
  'Who applicants are while their review is blind, and scores of those who aren’t decided on yet. Download again after that.',
]

/** Everything as it is at this moment. Sealed texts stay behind: they are opened one by one, each with a reason. */
export function* writeRecords({ modules, company }: ReadCall, { company: name, leftOut }: CompanyData) {
  // All records are read from this one moment, so what is written last fits what was written
  // first. It has to stay open until the last piece is out, and `finally` closes it also after an
  // error.
  const moment = company.db.openMoment()
  try {
    yield `{\n  "company": ${JSON.stringify(name)},\n  "leftOut": ${indented(leftOut)},\n  "records": {`
    // The comma due before the next piece: none before the first kind or the first record of a
    // kind, one before those that follow.
    let before = ''
    const isPrivate = ({ download }: Kind) => download === false
    const records: Parameters<ShownInDownload>[0] = kind => new Records(moment, kind)
    const shown = Object.assign({}, ...modules.list.map(module => module.shownInDownload?.(records)))
    // A file belongs to a private kind if the part of its `owner` before the colon is among these
    // names.
    const staying = new Set(modules.kinds.filter(isPrivate).map(({ name }) => name))
    for (const kind of modules.kinds) {
      if (isPrivate(kind)) continue
      yield `${before}\n    "${kind.name}": [`
      before = ''
      for (const record of records(kind).each()) {
        // the name of a file tells as much as the message that it was sent with
        if (kind === Files && staying.has(record.owner.split(':')[0])) continue
        // A module's function may cut a record down, or drop it by answering with nothing.
        const part = kind.name in shown ? shown[kind.name](record) : record
        if (!part) continue
        yield `${before}\n      ${textOf(part).replaceAll('\n', '\n      ')}`
        before = ','
      }
      // Still empty if no record was written, which gives `[]` on one line.
      yield before ? '\n    ]' : ']'
      before = ','
    }
    yield '\n  }\n}'
  } finally {
    moment.close()
  }
}

/**
 * Line breaks within a text are escaped in JSON, so only those of the layout are indented.
 */
const indented = (lines: string[]) => JSON.stringify(lines, null, 2).replaceAll('\n', '\n  ')

/**
 * A property whose replacer answers `undefined` is left out altogether, name included.
 */
const textOf = (record: Rec<object>) =>
  JSON.stringify(ownPart(record), (_name, value) => (value?.sealed ? undefined : value), 2)
