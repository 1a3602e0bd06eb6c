import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const area = (files, forbidden) => ({
  files,
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: [
          {
            group: forbidden,
            message:
              'Imports point one way: pages, features, common, store, runtime; features by their floors.',
          },
        ],
      },
    ],
  },
})

/** The business areas from the ground up: each may use those before it, so that no circle can close. */
const floors = [
  ...['goods', 'shop', 'sharing', 'text', 'address', 'account'],
  ...['chat', 'coupon', 'points', 'chain', 'notice', 'message'],
  ...['order', 'invoice', 'cart'],
  ...['buying', 'checkout', 'clinic', 'me', 'storefront', 'merchant', 'supplier'],
  ...['app', 'home'],
]

export default ts.config(
  { ignores: ['dist', '.cache', 'test-results'] },
  ts.configs.recommended,
  vue.configs['flat/recommended'],
  { files: ['**/*.vue'], languageOptions: { parserOptions: { parser: ts.parser } } },
  {
    rules: {
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      // Pages are live records; what a page tells its frame is written on them.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/v-bind-style': ['error', 'shorthand', { sameNameShorthand: 'always' }],
      'sort-imports': ['error', { ignoreCase: true, ignoreDeclarationSort: true }],
      'no-undef': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true, argsIgnorePattern: '^_' }],
    },
  },
  area(['src/runtime/**'], ['@/pages/**', '@/features/**', '@/common/**', '@/store/**', '**/mall/**']),
  area(['src/store/**'], ['@/pages/**', '@/features/**', '@/common/**', '**/mall/**']),
  area(['src/common/**'], ['@/pages/**', '@/features/**', '**/mall/**']),
  ...floors.map((name, index) =>
    area(
      [`src/features/${name}/**`],
      ['@/pages/**', '**/mall/**', ...floors.slice(index + 1).map(above => `@/features/${above}/**`)],
    ),
  ),
  area(['src/pages/**'], ['**/mall/**']),
  {
    files: ['tests/*.spec.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          name: '@playwright/test',
          importNames: ['test', 'expect'],
          message: 'Take them from ./mall, which gives each test a mall of its own.',
        },
      ],
    },
  },
  prettier,
)
