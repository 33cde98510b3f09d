/*
 * Keeps filings that packs list by reference, so a correction made here reaches them all. The
 * KnownFiling entries only point to a rule in the compliance library, while the TradeFiling
 * entries bring their full text. To vary one for a single trade, spread it into a new object there
 * instead of changing it.
 */
import type { KnownFiling, TradeFiling } from './pack'

/**
 * Here rule is a library id, not a due code. Adding t would make isKnown return false.
 */
export const FIRE_LICENCE: KnownFiling = {
  rule: 'OB-033',
  confidence: 'medium',
  due: 'By 30 June; yours may name another day',
}

/**
 * With a certificate that ends on 30 June, 60 days before means applying by 1 May.
 */
export const IMPORT_EXPORT: KnownFiling = {
  rule: 'OB-034',
  confidence: 'high',
  due: 'Apply 60 days before the certificate ends',
}

/**
 * The wording names no trade, so a shop, a restaurant and a software firm can share it.
 */
export const TRADEMARK: TradeFiling = {
  t: 'Register your name as a trademark',
  confidence: 'medium',
  auth: 'Patents, Designs and Trademarks (DPDT)',
  site: 'https://dpdt.gov.bd',
  rep: 'Once',
  due: 'Before you spend much on the name',
  why: 'A trade licence doesn’t keep others from using your name. A registered trademark does.',
  miss: 'Somebody else may register it, and ask you to stop.',
  needs: 'The name or logo, and the kinds of goods or services that you sell under it.',
  paper: 'Trademark certificate',
  optional: true,
}

/**
 * rep holds one rhythm only, so due mentions the certificates that run longer.
 */
export const ENVIRONMENT: TradeFiling = {
  t: 'Renew the environmental clearance',
  confidence: 'medium',
  auth: 'Department of Environment',
  site: 'https://doe.gov.bd',
  rep: 'Yearly',
  due: 'Before the certificate ends; some run for several years',
  why: 'Work that leaves waste, smoke or used water needs a clearance certificate. How long it runs follows from the category of your work.',
  miss: 'A fine, or an order to stop. Banks and buyers ask for it as well.',
  needs:
    'The old certificate, the trade licence, and test reports of water and air where your category asks for them.',
  paper: 'Environmental clearance certificate',
}

/**
 * appliesIf covers making, packing and importing, which lets the online shop and the trading pack
 * use the same entry.
 */
export const PRODUCT_MARK: TradeFiling = {
  t: 'Renew the BSTI licence of your products',
  confidence: 'medium',
  auth: 'Standards and Testing (BSTI)',
  site: 'https://bsti.gov.bd',
  rep: 'Every 3 years',
  due: 'Before the licence ends',
  appliesIf: 'You make, pack or import goods on BSTI’s list, such as food, cosmetics or electrical goods',
  why: 'Goods on BSTI’s list may only be sold with its mark, which needs a licence for each product.',
  miss: 'A fine, and goods taken off the shelves or held at customs.',
  needs: 'The old licence, the trade licence, and samples for the test.',
  paper: 'BSTI licence',
}

/**
 * Not marked optional: appliesIf decides whether it concerns a company at all.
 */
export const CONTROLLED_MEDICINE: TradeFiling = {
  t: 'Renew the permit for controlled medicines',
  confidence: 'low',
  auth: 'Department of Narcotics Control',
  site: 'https://dnc.gov.bd',
  rep: 'Yearly',
  due: 'Before the permit ends',
  appliesIf: 'You keep or sell pethidine, morphine or other controlled medicines',
  why: 'Controlled medicines need a permit of their own, and a register of what comes in and goes out.',
  miss: 'Keeping them without a permit is a crime.',
  needs: 'The old permit, the register, and the drug or clinic licence.',
  paper: 'Narcotics permit',
}
