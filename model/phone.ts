/** The ten digits of a Bangladeshi number, however it was written. */
export function bdPhoneDigits(phone = '') {
  return phone.replace(/\D/g, '').replace(/^880/, '').replace(/^0+/, '').slice(-10)
}

export function telLink(phone?: string) {
  const digits = bdPhoneDigits(phone)
  return digits && `tel:+880${digits}`
}

export function whatsAppLink(phone?: string, message?: string) {
  const digits = bdPhoneDigits(phone)
  return digits && `https://wa.me/880${digits}${message ? `?text=${encodeURIComponent(message)}` : ''}`
}
