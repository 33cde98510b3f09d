/**
 * Sends the question on to where a name may be found.
 */
export const NOT_WHO_RENEWS =
  'Who is to renew a paper isn’t noted on it. Where that is a task in Compliance, it names somebody.'
