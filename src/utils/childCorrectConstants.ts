/** Tables of child orthodontics; aligner cases share the habits and the jaw-position appliances. */
export * from './tables/badHabits'
export * from './tables/childDiagnosis'
export * from './tables/childRecords'
export * from './tables/jawPosition'
