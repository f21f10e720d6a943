/** Tables of removable and full dentures and of custom trays. */
export * from './tables/customTray'
export * from './tables/fullDenture'
export * from './tables/removeDentureOrder'
export * from './tables/restoration'
export * from './tables/toothChart'
