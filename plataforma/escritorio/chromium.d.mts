/**
 * Types the Chromium lookup, where null means no runnable program.
 */
export const VARIABLE: 'TARVI_CHROMIUM';
export function hallarChromium(entorno?: NodeJS.ProcessEnv): string | null;
