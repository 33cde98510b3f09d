export const errorString = (error: unknown) => messageOf(error) || String(error)

export const errorOrRetry = (error: unknown) => messageOf(error) || "That didn't work. Try again."

export const errorOrDefault = (error: unknown) =>
  messageOf(error) || String(error ?? '') || 'Something went wrong.'

const messageOf = (error: unknown) => (error instanceof Error ? error.message : '')
