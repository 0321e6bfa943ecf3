/*
 * Parses the PowerShell script with a grammar, without running it, to catch syntax errors and
 * operators that older versions lack.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { Language, type Node, Parser } from 'web-tree-sitter';

it('el guion se entiende en el PowerShell que trae cualquier Windows', async () => {
  await Parser.init();
  const gramatica = join(process.cwd(), 'node_modules/tree-sitter-powershell/tree-sitter-powershell.wasm');
  const lector = new Parser().setLanguage(await Language.load(gramatica));
  const raiz = lector.parse(
    readFileSync(join(import.meta.dirname, 'cola-de-impresion.ps1'), 'utf8'),
  )!.rootNode;
  const nodos = (nodo: Node): Node[] => [nodo, ...nodo.children.flatMap((hijo) => (hijo ? nodos(hijo) : []))];
  const todos = nodos(raiz);
  // The parser recovers from bad syntax instead of throwing, so errors must be looked for in the
  // tree.
  expect(todos.filter((nodo) => nodo.isError || nodo.isMissing).map((nodo) => nodo.text)).toEqual([]);
  // De versiones más nuevas, o que se quedan con los renglones de las peticiones.
  expect(todos.filter(({ text }) => ['&&', '||', '??', '$input'].includes(text))).toEqual([]);
});
