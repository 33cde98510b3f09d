/** In Money the level decides alone: a People admin has no say in the books. */
const inMoney = { area: 'accounting', module: 'accounting' } as const

export const SEES_MONEY = { ...inMoney, level: 'view' } as const
export const RECORDS_MONEY = { ...inMoney, level: 'lead' } as const
export const FINANCE = { ...inMoney, level: 'admin' } as const
export const OWNS_MONEY = { ...inMoney, level: 'owner' } as const
