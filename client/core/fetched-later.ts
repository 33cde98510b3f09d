const AGAIN = 3_000

/** For code of what lies over the app: while it can't be fetched, the app goes on without it. */
export const fetchedLater = <Code>(load: () => Promise<Code>): Promise<Code> =>
  load().catch(async () => {
    await new Promise(resolve => setTimeout(resolve, AGAIN))
    return fetchedLater(load)
  })
