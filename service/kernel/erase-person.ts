import type { ChangeCall } from './call'

/** Removes for good what any module keeps about somebody, as each kind says. */
export function erasePerson(call: ChangeCall, person: string) {
  for (const kind of call.modules.kinds) {
    const { about, outlives } = kind
    if (!about) continue
    const records = call.records(kind)
    const found = about === 'id' ? [records.get(person)] : records.find({ [about]: person })
    for (const record of found) if (record) outlives ? records.forget(record.id) : records.erase(record.id)
  }
}
