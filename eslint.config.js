/*
 * Builds the lint configuration, in which the order of `layers` decides what may import what. For
 * each layer, `importRules` turns the names before it into forbidden import patterns, and `byName`
 * adds the ban on importing shared templates directly. The results are spread into the exported
 * list, where a later entry that sets a rule replaces that rule's earlier options for the files
 * both match.
 */
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

// Imports point one way: routes → common → store → api → domain → utils → host.
const layers = ['routes', 'common', 'store', 'api', 'domain', 'utils', 'host']

/**
 * Inside `common` the relative paths are refused too, since the alias pattern alone would miss a
 * neighbour imported as `./Part.vue`. Type imports still pass.
 */
const byName = (layer) => ({
  group: ['@/common/**/*.vue', ...(layer === 'common' ? ['./*.vue', '../**/*.vue'] : [])],
  message: 'Templates know shared parts by name.',
  allowTypeImports: true,
})

/**
 * For `store`, at index 2, the slice gives `routes` and `common`, so these two are refused.
 * `routes` stands first and gets no such pattern. A layer missing from `layers` would give index
 * -1 and a wrong slice.
 */
const importRules = (layer, ...more) => ({
  '@typescript-eslint/no-restricted-imports': [
    'error',
    {
      patterns: [
        ...more,
        ...(['routes', 'common', 'domain', 'utils'].includes(layer)
          ? [
              {
                group: ['@/host'],
                importNames: ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack', 'openPage'],
                message: 'Pages navigate as themselves: usePage().',
              },
            ]
          : []),
        ...layers
          .slice(0, layers.indexOf(layer))
          .map((above) => ({ group: [`@/${above}`, `@/${above}/**`], message: `${layer} must not know ${above}.` })),
      ],
    },
  ],
})

/**
 * The last entry must follow the mapped ones: for `.ts` files in `common` it replaces the whole
 * rule, which drops `byName` but keeps the layer order.
 */
const layerRules = [
  ...layers.map((layer) => ({ files: [`src/${layer}/**`], rules: importRules(layer, byName(layer)) })),
  // A composable has no template: it opens a dialog by the part itself.
  { files: ['src/common/**/*.ts'], rules: importRules('common') },
]

const browserNames = [
  'window',
  'document',
  'localStorage',
  'sessionStorage',
  'fetch',
  'navigator',
  'location',
  'history',
]

/**
 * The entry that turns the import rule off has to stay after `layerRules`, or the layers would
 * switch it on again.
 */
export default ts.config(
  { ignores: ['dist*/**', 'node_modules/**', 'components.d.ts'] },
  ts.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    files: ['src/**/*.{ts,vue}', 'backend/**/*.ts', 'tests/**/*.ts'],
    languageOptions: { parserOptions: { projectService: true, extraFileExtensions: ['.vue'] } },
    // Whoever does not wait for an answer says so.
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/no-v-html': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
    },
  },
  ...layerRules,
  {
    // These answer to the app as a whole, wherever the user is.
    files: ['src/common/signIn/finishSignIn.ts', 'src/common/webReturn/**'],
    rules: { '@typescript-eslint/no-restricted-imports': 'off' },
  },
  {
    files: ['backend/core/**'],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: [{ group: ['**/areas/**', '**/samples/**'], message: 'Areas and samples stand on the core.' }] },
      ],
    },
  },
  {
    files: ['src/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        { selector: 'ObjectExpression > SpreadElement > ObjectExpression', message: 'Write the fields out.' },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/host/**'],
    rules: {
      'no-restricted-globals': [
        'error',
        ...browserNames.map((name) => ({ name, message: 'Ask the host (@/host) for this.' })),
      ],
    },
  },
)
