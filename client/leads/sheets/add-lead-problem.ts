export interface AddedLead {
  phone: string
  name: string
  business: string
  channel: string
  email: string
  page: string
  note: string
  /** an id, or empty for nobody */
  owner: string
}

/** Ten digits after the country's code and leading zeros, however it's written. */
export const isPhoneOk = (phone: string) =>
  phone.replace(/\D/g, '').replace(/^880/, '').replace(/^0+/, '').length >= 10

/** What is still missing before somebody can be called. */
export function addLeadProblem({ phone, email, name, channel }: AddedLead) {
  if (!phone.trim() && !email.trim()) return 'Add a phone number'
  if (phone.trim() && !isPhoneOk(phone)) return 'Check the phone number'
  if (!name.trim()) return 'Add their name'
  return channel ? '' : 'Pick how you found them'
}
