/** The company was paused, or the service stood still: by then nobody may want a post out any more. */
export const TOO_LATE = 3 * 3_600_000
