import { POLITE } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'

/** "Tanvir bhai, kal casual chuti lagbe" is said to him, and not about him. */
export const withoutAddress = (text: string) => text.replace(ADDRESS, '')

const ADDRESS = writtenSo(`^[\\p{L}\\p{M}]+ ${POLITE}\\s?[,।]\\s*(?=\\S)`)
