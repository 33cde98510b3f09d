/** The ten digits of a Bangladeshi number, however it was written. */
export function bdPhoneDigits(phone = '') {
  return phone.replace(/\D/g, '').replace(/^880/, '').replace(/^0+/, '').slice(-10)
}

/** Whether these digits are part of a number: with the country's code, a leading zero, or neither. */
export const phoneHas = (phone: string, digits: string) =>
  [phone.replace(/\D/g, ''), `880${bdPhoneDigits(phone)}`].some(number => number.includes(digits))

export function telLink(phone?: string) {
  const digits = bdPhoneDigits(phone)
  return digits && `tel:+880${digits}`
}

export function whatsAppLink(phone?: string, message?: string) {
  const digits = bdPhoneDigits(phone)
  return digits && `https://wa.me/880${digits}${message ? `?text=${encodeURIComponent(message)}` : ''}`
}
