import type { ChangeCall, ReadCall } from './call'
import type { Kind } from './store/kind'

/** A record that a company has once, such as its settings; `first` stands until somebody saves it. */
export function single<T extends object>(kind: Kind<T>, id: string, first: T) {
  return {
    get(call: ReadCall): T & { rev: number } {
      const { id: _id, seq: _seq, ...fields } = call.records(kind).get(id) ?? { ...first, id, seq: 0, rev: 0 }
      return fields as unknown as T & { rev: number }
    },
    /** Saves these fields; with the `rev` that was read, it's refused when somebody else saved since. */
    save(call: ChangeCall, { rev, ...fields }: Partial<T> & { rev?: number | undefined }) {
      const records = call.records(kind)
      const before = records.get(id)
      if (before) records.save({ ...before, ...fields, rev: rev ?? before.rev })
      else records.add({ ...first, ...fields, id })
    },
  }
}
