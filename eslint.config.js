import { readdirSync } from 'node:fs'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

const oneWay = (files, patterns, ignores = []) => ({
  files,
  ignores,
  rules: {
    'no-restricted-imports': [
      'error',
      {
        patterns: patterns.map(pattern => ({
          ...pattern,
          message: 'Imports point one way; the README says which, and areas stand on floors.',
        })),
      },
    ],
  },
})

/** Files of src that use nothing of these folders, neither by `@/` nor by a way out of their own. */
const without = (files, ...folders) =>
  oneWay(files, [{ regex: `^(@|(\\.\\./)*\\.\\.)(/features)?/(${['mall', ...folders].join('|')})/` }])

/** The business areas from the ground up: each may use those before it, so that no circle can close. */
const floors = [
  ...['goods', 'shop', 'sharing', 'text', 'address', 'account'],
  ...['chat', 'coupon', 'points', 'chain', 'notice', 'message'],
  ...['order', 'invoice', 'cart'],
  ...['buying', 'checkout', 'clinic', 'me', 'storefront', 'merchant', 'supplier'],
  ...['app', 'home'],
]

/** The areas of the local mall, likewise. Tables are for all of them, and routes may ask any area's rules. */
const mallFloors = [
  ...['account', 'shop', 'goods', 'home', 'coupon', 'points', 'chain', 'order'],
  ...['chat', 'review', 'invoice', 'notice', 'merchant', 'supplier', 'storefront'],
]

/** Areas without a place on their floors, whose imports nothing would check. */
const astray = (folder, floors, list) =>
  readdirSync(folder, { withFileTypes: true })
    .filter(entry => entry.isDirectory() && !floors.includes(entry.name))
    .map(({ name }) => ({
      files: [`${folder}/${name}/**`],
      rules: {
        'no-restricted-syntax': [
          'error',
          {
            selector: 'Program',
            message: `Add '${name}' to \`${list}\` in eslint.config.js, after all areas that it uses.`,
          },
        ],
      },
    }))

const seeds = 'mall/areas/*/seed{.ts,/**}'
const routes = 'mall/areas/*/routes{.ts,/**}'
const tables = 'mall/areas/*/tables.ts'
const seedsAndRoutes = { regex: '/(seed|routes)(/|$)' }
const above = index => ({
  regex: `^(?!.*/src/).*/(${mallFloors.slice(index + 1).join('|') || '$'})/(?!tables$)`,
})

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
  without(['src/runtime/**'], 'pages', 'features', 'common', 'store'),
  without(['src/store/**'], 'pages', 'features', 'common'),
  without(['src/common/**'], 'pages', 'features'),
  ...floors.map((name, index) => without([`src/features/${name}/**`], 'pages', ...floors.slice(index + 1))),
  without(['src/pages/**']),
  ...astray('src/features', floors, 'floors'),
  ...astray('mall/areas', mallFloors, 'mallFloors'),
  oneWay(
    ['mall/*.ts', 'mall/pictures/**'],
    [{ regex: '/areas/' }],
    ['mall/{appPictures,mall,open,server,start}.ts', '**/*.test.ts'],
  ),
  oneWay([tables], [{ regex: '^(?!.*/src/|.*/store$|.*/tables$)' }]),
  ...mallFloors.map((name, index) =>
    oneWay(
      [`mall/areas/${name}/**`],
      [seedsAndRoutes, above(index)],
      [seeds, routes, tables, '**/*.test.ts'],
    ),
  ),
  oneWay([seeds], [{ regex: '/routes(/|$)' }]),
  // Not those of another area: what two of them need is a rule.
  oneWay([routes], [{ regex: '/seed(/|$)|/[a-z]+/routes(/|$)' }]),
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
