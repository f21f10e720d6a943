import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

// Imports point one way: routes → common → store → api → utils → host.
const layers = ['routes', 'common', 'store', 'api', 'utils', 'host']

const layerRules = layers.map((layer, depth) => ({
  files: [`src/${layer}/**`],
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: layers
          .slice(0, depth)
          .map((above) => ({ group: [`@/${above}`, `@/${above}/**`], message: `${layer} must not know ${above}.` })),
      },
    ],
  },
}))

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

export default ts.config(
  { ignores: ['dist/**', 'node_modules/**', 'components.d.ts', 'playwright-report/**', 'test-results/**'] },
  ts.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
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
