import type { ChangeCall } from './call'
import { dropFile } from './files/keep-file'
import { Files } from './files/stored-file'
import type { Kind } from './store/kind'

/** Removes for good what any module keeps about somebody, as each kind says, with the files that belong to it. */
export function erasePerson(call: ChangeCall, person: string) {
  for (const kind of call.modules.kinds) {
    const { about, outlives } = kind
    if (!about) continue
    const records = call.records(kind)
    const found = about === 'id' ? [records.get(person)] : records.find({ [about]: person })
    for (const record of found) {
      if (!record) continue
      if (outlives) records.forget(record.id)
      else eraseRecord(call, kind, record.id)
    }
  }
}

/** With the files that belong to it. */
export function eraseRecord(call: ChangeCall, kind: Kind, id: string) {
  for (const file of call.records(Files).find({ owner: `${kind.name}:${id}` })) dropFile(call, file.id)
  call.records(kind).erase(id)
}
