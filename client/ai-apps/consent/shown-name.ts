import type { Asked } from './use-consent'

/** A local app has the name that it gives itself, so that stands in quotes. */
export const shownName = ({ app, clientName, loopback }: Asked) => (loopback ? `“${clientName}”` : app)
