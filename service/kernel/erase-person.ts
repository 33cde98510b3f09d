import type { ChangeCall } from './call'
import { dropFile } from './files/keep-file'
import { Files } from './files/stored-file'

/** Removes for good what any module keeps about somebody, as each kind says, with the files that belong to it. */
export function erasePerson(call: ChangeCall, person: string) {
  for (const kind of call.modules.kinds) {
    const { about, outlives, name } = kind
    if (!about) continue
    const records = call.records(kind)
    const found = about === 'id' ? [records.get(person)] : records.find({ [about]: person })
    for (const record of found) {
      if (!record) continue
      if (outlives) records.forget(record.id)
      else {
        for (const file of call.records(Files).find({ owner: `${name}:${record.id}` }))
          dropFile(call, file.id)
        records.erase(record.id)
      }
    }
  }
}
