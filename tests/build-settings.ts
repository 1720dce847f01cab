/** Gives text settings of `src/common/settings.ts` other values in a built script, which saves a second build. */
export function replaceSettings(script: string, settings: Record<string, string>) {
  return Object.entries(settings).reduce((text, [name, value]) => text.replace(new RegExp(`\\b${name}: ?"[^"]*"`), `${name}:${JSON.stringify(value)}`), script)
}
