/*
 * Gives the rest of the program the version from package.json as a string.
 */
import { version } from '../../package.json';

export const VERSION: string = version;
