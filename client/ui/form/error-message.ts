/** What to say about something that was thrown. */
export const errorMessage = (error: unknown) =>
  (error instanceof Error && error.message) || 'Something went wrong.'
