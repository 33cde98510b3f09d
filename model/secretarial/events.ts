import type { DocumentLink } from '../documents/hub'
import type { Poisha } from '../poisha'
import type { ShareMoney } from './book'

export interface SecretarialEvents {
  /** a decision asks for these filings; the link names it */
  'secretarial.filings': { event: DocumentLink; filings: { title: string; due: string; law: string }[] }
  /** it was undone or cancelled: what it asked for and isn't done falls away */
  'secretarial.filings.dropped': { event: DocumentLink }
  /** the minute book has a meeting that the law asks for */
  'meeting.held': { event: DocumentLink; kind: 'board' | 'agm'; date: string }
  /** what it decided was undone */
  'meeting.undone': { event: DocumentLink }
  /** shares that somebody pays for */
  'shares.issued': IssuedShares
  /** they never were: what was booked for them is reversed */
  'shares.voided': { holding: string; reason: string }
  /** how far shares that are paid for later are paid up, from each day on which that changed */
  'shares.paid': { holding: string; paidUp: SharePaidUp[] }
}

export interface SharePaidUp {
  date: string
  /** of the nominal value of them all */
  capital: Poisha
}

export interface IssuedShares {
  /** id of its line in the register of members */
  holding: string
  holder: string
  shares: number
  date: string
  /** at their nominal value, and what was paid or is due above it */
  capital: Poisha
  premium: Poisha
  money: ShareMoney
  /** taken by a subscriber to the Memorandum */
  subscriber: boolean
  /** paid for otherwise than in cash */
  inKind: boolean
}
