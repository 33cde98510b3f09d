/** All customers together, or all suppliers. */
export type Side = 'customers' | 'suppliers'

/** "Customer ra amader": no customer is called so */
export const sideCalled = (typed: string): Side | undefined =>
  SIDES.find(([, names]) => names.test(typed.normalize('NFKC')))?.[0]

const SIDES: [Side, RegExp][] = [
  ['customers', allOf('customers?|buyers?|clients?|grahok|কাস্টমার|ক্রেতা|বায়ার|গ্রাহক')],
  ['suppliers', allOf('suppliers?|vendors?|সাপ্লায়ার|সরবরাহকারী')],
]

function allOf(names: string) {
  const pattern = `^(?:(?:the|our|all) )*(?:${names}) ?(?:ra|der|রা|দের)?(?: (?:amader|amra|আমাদের|আমরা))?$`
  return new RegExp(pattern.normalize('NFKC'), 'iu')
}
