import type { Settings } from './settings'

/** Whom people turn to once nobody in their company can help. */
export const supportContact = ({ supportEmail, supportPhone }: Settings) =>
  [supportEmail, supportPhone].filter(Boolean).join(' or ') || 'whoever runs VexoKX for you'
