// Without JIT there is no WebAssembly. Playwright loads Node's fetch, which then fails though nobody calls it.
Object.assign(globalThis, { WebAssembly: { compile: () => new Promise(() => {}) } })
