/**
 * Names the sort of waiting item that signing adds, without data.
 */
export interface SigningWaiting {
  'sign.request': null
}
