/** Orders of every kind with their stages, production and remarks, under one roof. */
export * from './denture'
export * from './fullCycle'
export * from './order'
export * from './orderRemark'
export * from './production'
export * from './removable'
export * from './stage'
