/** "Sobcheye", "সবার চেয়ে": what makes “biggest” of “big” */
export const MOST_IN_BANGLA =
  '(?:sh?obch[ea]y?e|sh?obchh?ai?te|sh?ob(?:ar)? ?(?:theke|cheye)|সবচেয়ে|সবচাইতে|সব(?:ার)? ?(?:থেকে|চেয়ে))'
