import antfu from '@antfu/eslint-config'
import namedControls from './build/lint-named-controls.js'

/** A phone's script layer has none of these: what uses them works in a browser and fails on every phone. */
const browserOnly = ['window', 'document', 'fetch', 'localStorage', 'sessionStorage', 'URL', 'URLSearchParams', 'TextEncoder', 'TextDecoder', 'atob', 'btoa', 'WebSocket', 'crypto', 'navigator', 'location', 'XMLHttpRequest']

const spliced = ':matches(:not(TaggedTemplateExpression) > TemplateLiteral[expressions.length>0], BinaryExpression[operator="+"])'
const serverPath = String.raw`/^\W?(\w+\W(api|customer|dict)|imHttpApi)\u002F/`

/** A value that is spliced into a server path can make it the path of another operation. */
const splicedPaths = [
  `CallExpression[callee.object.name="apiClient"] > ${spliced}:first-child`,
  `CallExpression[callee.object.name="apiClient"] > ConditionalExpression:first-child > ${spliced}`,
  `${spliced}:matches([quasis.0.value.raw=${serverPath}], [left.value=${serverPath}])`,
].map(selector => ({ selector, message: 'Put values into a server path with apiPath`…`, and query fields into `data` or `params`.' }))

/** The template of a build finds the rest of the props; that of `npm start` finds nothing, without a word. */
const restOfProps = {
  selector: 'VariableDeclarator[init.callee.name="defineProps"] > ObjectPattern > RestElement',
  message: 'The template of `npm start` doesn\'t find these. Take `const props = defineProps()`, and the rest of them in a `computed`.',
}

const storageCalls = ['get', 'set', 'remove', 'clear'].flatMap(verb => [`${verb}Storage`, `${verb}StorageSync`])

export default antfu(
  {
    vue: {
      files: ['**/*.vue', '**/*.nvue'],
      overrides: {
        'vue/singleline-html-element-content-newline': 'off', // a line break inside <text> is drawn
        'vue/no-deprecated-slot-attribute': ['error', { ignore: ['view'] }], // the phone's <scroll-view> knows no other way
      },
    },
    typescript: true,
    componentExts: ['nvue'],
    unocss: false,
    formatters: false,
    ignores: ['*.timestamp-*', 'dist/**', 'unpackage/**', 'src/pages.json', 'src/pages.json.lock/**', 'src/pages.d.ts', 'src/static/**', 'src/common/messages/**/*.json'],
  },
  {
    languageOptions: {
      globals: { definePage: 'readonly', uni: 'readonly', plus: 'readonly', getCurrentPages: 'readonly', getApp: 'readonly' },
    },
    // An import between #ifdef and #endif stays there, and no other moves in
    settings: { perfectionist: { partitionByComment: '#(?:ifn?def|endif)' } },
    rules: {
      'antfu/top-level-function': 'off',
      'no-console': 'off',
      'node/prefer-global/buffer': 'off',
      'node/prefer-global/process': 'off',
    },
  },
  {
    name: 'phone',
    files: ['src/**/*.{ts,vue,nvue}'],
    ignores: ['src/**/*.{h5,browser}.ts'],
    rules: {
      'no-restricted-globals': ['error', ...browserOnly.map(name => ({ name, message: 'A phone has no such thing. Use uni.*, or a file named *.h5.ts.' }))],
      'vue/no-restricted-syntax': ['error', {
        selector: 'VElement[name=/^sar-(popup|overlay|dialog|dropdown|.*(popout|sheet))$/]',
        message: 'Use <AppPopup> or <BottomSheet>: the phone\'s Back closes them before it leaves the page.',
      }, {
        selector: 'VStartTag:has(> VAttribute[value.value=/fixed inset-0/]):has(> VAttribute[key.name.name="on"])',
        message: 'Use <PageShade>: the phone\'s Back closes what lies over a page before it leaves the page.',
      }, {
        selector: 'VElement[startTag.attributes.0.key.name.name=/^(if|else|else-if|for)$/] ~ VElement[name=/(popup|popout|pop|sheet|upgrade)$/]:not([startTag.attributes.0.key.name.name=/^else/])',
        message: 'Phones move a pop-up out of its place, and then find no place for what comes and goes before it. Put the pop-up first.',
      }],
    },
  },
  {
    name: 'controls',
    files: ['src/**/*.vue'],
    plugins: { controls: { rules: { named: namedControls } } },
    rules: { 'controls/named': 'error' },
  },
  {
    name: 'syntax that looks right, and fails',
    files: ['src/**/*.{ts,vue,nvue}'],
    rules: { 'no-restricted-syntax': ['error', 'TSEnumDeclaration[const=true]', 'TSExportAssignment', ...splicedPaths, restOfProps] },
  },
  {
    name: 'calls of the runtime that have a home',
    files: ['src/**/*.{ts,vue,nvue}'],
    ignores: ['src/common/storage.ts', 'src/common/utils/loading-mask.ts'],
    rules: {
      'no-restricted-properties': [
        'error',
        ...storageCalls.map(property => ({ object: 'uni', property, message: 'Declare the key with deviceItem or userItem of @/common/storage, so that a logout knows what to clear.' })),
        ...['showLoading', 'hideLoading'].map(property => ({ object: 'uni', property, message: 'Use behindMask of @/common/utils/loading-mask: the runtime\'s own mask can stay for ever in a browser.' })),
      ],
    },
  },
)
