export { Leads } from './leads'
export { priceSettings } from './prices/price-settings'
export { Sales } from './prices/sales'
export { isSeller } from './sight'
