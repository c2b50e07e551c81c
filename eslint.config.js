import { createTypeScriptImportResolver } from 'eslint-import-resolver-typescript'
import { importX } from 'eslint-plugin-import-x'
import vue from 'eslint-plugin-vue'
import typescript from 'typescript-eslint'

// Layers of `src`, the lowest first. No layer imports from a higher one; `components` and `mixins` may import each other.
const layers = [['config'], ['runtime'], ['device'], ['common'], ['components', 'mixins'], ['features'], ['pages']]
const zones = layers
  .flatMap((names, place) =>
    names.map((name) => ({
      target: `./src/${name}`,
      from: layers
        .slice(place + 1)
        .flat()
        .map((above) => `./src/${above}`),
      message: `src/${name} lies below this folder.`,
    })),
  )
  .filter(({ from }) => from.length)

/**
 * Finds properties that are spread from an object literal: `...{ a, b }` or `...(given && { a })`. The compiler doesn't check their
 * names: a field that has been renamed elsewhere would no longer be sent.
 */
const foldedProperties = {
  selector: 'ObjectExpression > SpreadElement > ObjectExpression, ObjectExpression > SpreadElement > LogicalExpression > ObjectExpression',
  message: 'Write its properties as they are: `a: given ? a : undefined`.',
}

export default typescript.config(
  { ignores: ['dist/', 'android/', 'ios/', 'src/components.d.ts', 'test-results/', 'playwright-report/'] },
  typescript.configs.recommended,
  vue.configs['flat/recommended'],
  {
    files: ['**/*.{ts,vue,js,mjs}'],
    plugins: { 'import-x': importX },
    languageOptions: { parserOptions: { parser: typescript.parser, extraFileExtensions: ['.vue'], sourceType: 'module' } },
    settings: {
      'import-x/resolver-next': [createTypeScriptImportResolver({ project: 'tsconfig.base.json' })],
      'import-x/extensions': ['.ts', '.vue'],
      'import-x/parsers': { '@typescript-eslint/parser': ['.ts'], 'vue-eslint-parser': ['.vue'] },
    },
    rules: {
      'import-x/no-cycle': ['error', { ignoreExternal: true }],
      'import-x/no-restricted-paths': ['error', { zones }],
      'no-undef': 'off',
      'no-restricted-syntax': ['error', foldedProperties],
      'vue/no-restricted-syntax': ['error', foldedProperties],
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_', ignoreRestSiblings: true }],
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      // Rules about the layout of templates are off. The other rules find faults.
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/attributes-order': 'off',
      'vue/multi-word-component-names': 'off',
      'vue/require-default-prop': 'off',
      'vue/no-v-html': 'error',
      'vue/component-name-in-template-casing': ['error', 'kebab-case', { registeredComponentsOnly: false }],
    },
  },
  {
    files: ['src/common/api/*.ts'],
    rules: {
      'no-restricted-syntax': [
        'error',
        foldedProperties,
        {
          selector: 'ArrowFunctionExpression > TSTypeParameterDeclaration',
          message: "Name the type of the response here, instead of a type parameter: callers can't know the type better.",
        },
      ],
    },
  },
  {
    // A page never reaches into another page's folder, only into the parts/ of a folder above it.
    files: ['src/pages/**/*.{ts,vue}'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              regex: '^@/pages/|^(\\.\\./)+(?!parts/)[^./][^/]*/',
              message: 'Move code that two pages need to parts/ of a folder above both pages, to features, or to components.',
            },
          ],
        },
      ],
    },
  },
)
