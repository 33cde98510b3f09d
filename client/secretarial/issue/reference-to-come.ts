/** A reference whose number isn't known yet: "PADMA/…/2026/…" */
export const referenceToCome = (example: string) => example.replace('/BM/', '/…/').replace(/\d+$/, '…')
