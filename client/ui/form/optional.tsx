/** Follows a label whose answer may be left out. */
export const Optional = () => <span className="font-normal text-muted"> (optional)</span>
