/*
 * Lists the sign-ins on offer, in the order their cards appear; one sign-in can cover several
 * networks, as its marks show.
 */
import type { SignInNetwork, SocialNetwork } from '../../../model/social/networks'

/** Instagram's accounts come with a sign-in at Facebook. */
export const SIGN_INS: { network: SignInNetwork; title: string; marks: SocialNetwork[] }[] = [
  { network: 'linkedin', title: 'LinkedIn', marks: ['linkedin'] },
  { network: 'facebook', title: 'Facebook and Instagram', marks: ['facebook', 'instagram'] },
  { network: 'x', title: 'X', marks: ['x'] },
  { network: 'pinterest', title: 'Pinterest', marks: ['pinterest'] },
]

/**
 * Taken from the list's element type, so both change together.
 */
export type SignIn = (typeof SIGN_INS)[number]
