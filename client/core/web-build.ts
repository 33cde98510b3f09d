let hear: (newest: string) => void = () => {}

/** Hears which build of the page is the newest, with each answer that tells it. */
export function onWebBuild(listener: typeof hear) {
  hear = listener
}

export function noteWebBuild({ headers }: Response) {
  const newest = headers.get('x-vkx-web')
  if (newest) hear(newest)
}
