/** Tables of the home tab and the create tab. */
export * from './tables/createTab'
export * from './tables/homeTab'
export { PLACE_TYPE_TEXT } from './tables/productionKinds'
