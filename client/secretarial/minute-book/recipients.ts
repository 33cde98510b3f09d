import type { BookView } from '../../../model/secretarial/book-view'

/** Who usually gets a paper: general meetings are the members' business, all else the board's. */
export const usualRecipients = ({ members, directors, secretary }: BookView, title: string) =>
  /general meeting|annual|proxy/i.test(title)
    ? members
    : [...new Set([...directors, ...(secretary ? [secretary] : [])])]

/** Addresses as people type them, one after the other. */
export const typedAddresses = (text: string) => text.split(/[\s,;]+/).filter(Boolean)
