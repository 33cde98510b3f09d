export type Change<Record> = { [Key in keyof Record]?: Record[Key] | undefined }

/** A field that is set to nothing is gone: its default holds again. */
export const withChange = <Record extends object>(record: Record, change: Change<Record>) =>
  Object.fromEntries(
    Object.entries({ ...record, ...change }).filter(([, value]) => value !== undefined),
  ) as Record
