/** What the assistant is used for, as charts call it and in their order. */
export const USAGE_KINDS: Record<string, string> = {
  chat: 'Questions and jobs',
  sort: 'Sorting uploads',
  read: 'Reading documents',
  research: 'Web research',
  explain: 'Chart overviews',
  write: 'Writing posts',
}

export const usageKindLabel = (kind: string) => USAGE_KINDS[kind] ?? kind
