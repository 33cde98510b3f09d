/** The message of what was thrown, or other words where it has none. */
export const errorOr = (error: unknown, others: string) => (error instanceof Error && error.message) || others

export const errorString = (error: unknown) => errorOr(error, String(error))

export const errorOrRetry = (error: unknown) => errorOr(error, "That didn't work. Try again.")

export const errorOrDefault = (error: unknown) =>
  errorOr(error, String(error ?? '') || 'Something went wrong.')
