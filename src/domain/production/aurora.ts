/** Every step of this series is made twice, of soft and of hard membrane. */
export const AURORA = '极光版'
