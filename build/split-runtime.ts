import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { parse } from 'acorn'
import { analyze } from 'eslint-scope'

/** A top-level statement of the runtime with all that has to stay beside it. */
interface Statement { start: number, end: number, code: string, declares: string[], needs: Set<string>, beside: Set<string>, acts: boolean }

/** Pieces that are smaller than this, in bytes, join another that the same pages need. */
const smallestFile = 10_000

/** Never runs in a browser, yet needs much of the rest. */
const forMiniPrograms = /if \(__UNI_FEATURE_WX__\) \{[^}]*\}/

const importFromRuntime = /import\s*\{([^}]+)\}\s*from\s*['"]@dcloudio\/uni-h5['"]/g

const partId = (name: string) => `/uni-runtime/${name}.js`
const isPart = (id = '') => id.startsWith('/uni-runtime/')

/**
 * The browser's runtime is one file, so whatever any page uses of it (the canvas, the video player, the wheels of a
 * picker) would be part of the first screen. This takes the file apart by who needs what, and lets the bundler put
 * each piece beside the pages that use it.
 */
export function splitRuntime(): Plugin {
  const file = createRequire(import.meta.url).resolve('@dcloudio/uni-h5/dist/uni-h5.es.js')
  let runtime: ReturnType<typeof takeApart> | undefined
  const pieces = () => runtime ??= takeApart(readFileSync(file, 'utf8').replace(forMiniPrograms, ''))

  return {
    name: 'split-runtime',
    apply: 'build',
    enforce: 'pre',
    resolveId(source, importer) {
      if (isPart(source))
        return source
      if (isPart(importer))
        return this.resolve(source, file)
    },
    outputOptions: options => options.format === 'es' ? { ...options, experimentalMinChunkSize: smallestFile } : options,
    load(id) {
      if (id === file)
        return pieces().facade
      if (isPart(id))
        return { code: pieces().modules.get(id)!, moduleSideEffects: id === partId('core') }
    },
    // Whoever needs a piece asks for that one: behind the facade, nobody could tell who needs which
    transform: {
      order: 'post',
      handler: code => code.replace(importFromRuntime, (_, names: string) => names.split(',').map((name) => {
        const [exported, local = exported] = name.trim().split(/\s+as\s+/)
        const home = pieces().homes.get(exported)
        return home ? `import { ${home.local} as ${local} } from '${home.part}'` : `import { ${name} } from '@dcloudio/uni-h5'`
      }).join(';')),
    },
  }
}

function takeApart(source: string) {
  const { statements, imports, exports } = readStatements(nameItsOwn(source))
  const homeOf = new Map(statements.flatMap(statement => statement.declares.map(name => [name, statement] as const)))

  // Who leads to a statement: each export, and whatever acts by itself
  const reachedBy = new Map(statements.map(statement => [statement, new Set<string>()]))
  const reach = (statement: Statement, from: string) => {
    const seen = reachedBy.get(statement)!
    if (seen.has(from))
      return
    seen.add(from)
    for (const name of [...statement.needs, ...statement.beside])
      homeOf.has(name) && reach(homeOf.get(name)!, from)
  }
  statements.filter(({ acts }) => acts).forEach(statement => reach(statement, 'core'))
  for (const local of exports.values())
    homeOf.has(local) && reach(homeOf.get(local)!, local)

  // Statements with the same followers share a part; parts need only parts with more followers, so there are no circles
  const names = new Map<string, string>()
  const partOf = new Map<Statement, string>()
  for (const [statement, followers] of reachedBy) {
    const key = followers.has('core') ? 'core' : [...followers].sort().join()
    if (key)
      partOf.set(statement, names.get(key) ?? (names.set(key, key === 'core' ? key : `part-${names.size}`), names.get(key)!))
  }

  const modules = new Map<string, string>()
  for (const part of new Set(partOf.values())) {
    const own = statements.filter(statement => partOf.get(statement) === part)
    const needed = new Map<string, string[]>()
    for (const name of new Set(own.flatMap(({ needs }) => [...needs]))) {
      const home = homeOf.get(name) && partOf.get(homeOf.get(name)!)
      if (home && home !== part)
        needed.set(home, [...needed.get(home) ?? [], name])
    }
    modules.set(partId(part), [
      ...imports,
      ...[...needed].map(([home, names]) => `import { ${names.join(', ')} } from '${partId(home)}'`),
      ...own.map(({ code }) => code),
      `export { ${own.flatMap(({ declares }) => declares).join(', ')} }`,
    ].join('\n'))
  }

  const homes = new Map<string, { part: string, local: string }>()
  const facade = [`import '${partId('core')}'`, ...imports.filter(line => [...exports.values()].some(local => !homeOf.has(local) && line.includes(local)))]
  for (const [name, local] of exports) {
    const home = homeOf.get(local)
    if (home)
      homes.set(name, { part: partId(partOf.get(home)!), local })
    facade.push(home ? `export { ${local} as ${name} } from '${homes.get(name)!.part}'` : `export { ${local} as ${name} }`)
  }
  return { facade: facade.join('\n'), modules, homes }
}

function read(source: string) {
  const tree = parse(source, { ecmaVersion: 'latest', sourceType: 'module', ranges: true }) as any
  const exported = tree.body.flatMap((node: any) => node.type === 'ExportNamedDeclaration' ? node.specifiers : [])
  return {
    tree,
    globalScope: analyze(tree, { ecmaVersion: 2022, sourceType: 'module' }).globalScope!,
    exports: new Map<string, string>(exported.map((specifier: any) => [specifier.exported.name, specifier.local.name])),
  }
}

/** What the runtime's code calls by global names, though it exports them itself. */
const globals = ['getApp', 'getCurrentPages', 'UniServiceJSBridge', 'UniViewJSBridge']

/** Gives those, and `uni.navigateTo` and its like, their real names. */
function nameItsOwn(source: string) {
  const { globalScope, exports } = read(source)
  let named = ''
  let done = 0
  for (const { identifier: { name, range } } of globalScope.through.sort((a, b) => a.identifier.range![0] - b.identifier.range![0])) {
    const [start, end] = range!
    const method = name === 'uni' ? /^\.(\w+)/.exec(source.slice(end, end + 40)) : undefined
    const own = exports.get(method ? method[1] : globals.includes(name) ? name : '')
    if (own) {
      named += source.slice(done, start) + own
      done = end + (method?.[0].length ?? 0)
    }
  }
  return named + source.slice(done)
}

function readStatements(source: string) {
  const { tree, globalScope, exports } = read(source)
  const scope = globalScope.childScopes[0]
  const imports: string[] = []
  const all: Statement[] = []

  for (const node of tree.body) {
    const code = source.slice(node.start, node.end)
    if (node.type === 'ImportDeclaration')
      imports.push(code)
    else if (node.type !== 'ExportNamedDeclaration')
      all.push({ code, start: node.start, end: node.end, declares: [], needs: new Set(), beside: new Set(), acts: node.type === 'ExpressionStatement' || node.type === 'IfStatement' })
  }

  const at = (position: number) => all.find(({ start, end }) => start <= position && position < end)
  const homes = scope.variables.map(variable => [variable, at(variable.identifiers[0].range![0])] as const)
  for (const [variable, home] of homes)
    home?.declares.push(variable.name)
  for (const [variable, home] of homes) {
    for (const reference of variable.references) {
      const user = at(reference.identifier.range![0])
      if (!user || !home || user === home)
        continue
      user.needs.add(variable.name)
      // An import can't be assigned to: who writes a variable lives where it is declared
      if (reference.isWrite()) {
        user.declares.length ? home.beside.add(user.declares[0]) : home.acts = true
        user.beside.add(variable.name)
      }
    }
  }

  // `Spring.prototype.x = …` is a piece of Spring
  const statements = all.filter((statement) => {
    const owner = /^(?:__publicField\()?([\w$]+)(?:\.prototype\.|, ")/.exec(statement.code)?.[1]
    const home = statement.acts && owner ? all.find(({ declares }) => declares.includes(owner)) : undefined
    if (!home)
      return true
    home.code += `\n${statement.code}`
    statement.needs.forEach(name => home.declares.includes(name) || home.needs.add(name))
    return false
  })
  return { statements, imports, exports }
}
