/**
 * Turns a person's status into a short label, coloured as a warning while something is pending;
 * unlisted statuses show their raw text, muted.
 */
const WORDS: Record<string, { text: string; waits?: boolean }> = {
  Submitted: { text: 'Waiting for approval', waits: true },
  Leaving: { text: 'Leaving', waits: true },
  Invited: { text: 'Invite sent' },
}

export function PersonStatusText({ status }: { status: string }) {
  const { text, waits } = WORDS[status] ?? { text: status }
  return <span className={waits ? 'text-warn' : 'text-muted'}>{text}</span>
}
