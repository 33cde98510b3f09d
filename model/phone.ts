/** The ten digits of a Bangladeshi number, however it was written. */
export function bdPhoneDigits(phone = '') {
  return phone.replace(/\D/g, '').replace(/^880/, '').replace(/^0+/, '').slice(-10)
}

/** As somebody is paid into a wallet: with the first 0, 11 digits, or 12 where the wallet adds one. */
export function walletNumber(typed = '') {
  const digits = typed.replace(/\D/g, '').replace(/^880/, '').replace(/^0+/, '')
  return digits && `0${digits}`
}

/** The digits a number is looked up by: with the country's code, a leading zero, or neither. */
export function phoneForms(phone: string) {
  const digits = phone.replace(/\D/g, '')
  return digits ? [digits, `880${bdPhoneDigits(phone)}`] : []
}

export function telLink(phone?: string) {
  const digits = dialled(phone)
  return digits && `tel:+880${digits}`
}

export function whatsAppLink(phone?: string, message?: string) {
  const digits = dialled(phone)
  return digits && `https://wa.me/880${digits}${message ? `?text=${encodeURIComponent(message)}` : ''}`
}

/** A number from abroad, cut to ten digits, would ring at somebody else's. */
function dialled(phone = '') {
  const digits = walletNumber(phone).slice(1)
  return digits.length === 10 ? digits : ''
}
