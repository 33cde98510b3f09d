/** Where money for shares stands: as equity, or refundable until its terms are answered. */
export const SHARE_MONEY = ['3020', '2036']
