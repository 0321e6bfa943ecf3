import { writeFileSync } from 'node:fs';
import { relative } from 'node:path';
import { raiz } from './raiz.mjs';

/**
 * Apunta cuántas pruebas pasaron y qué falló. El informe de vitest calla los errores que no son de ninguna
 * prueba, y esos también hacen fallar.
 */
export default class Cuenta {
  onInit({ config }) {
    this.destino = config.outputFile.cuenta;
  }

  onTestRunEnd(archivos, sueltos, resultado) {
    const pruebas = archivos.flatMap(({ children }) => [...children.allTests()]);
    const enEstado = (estado) => pruebas.filter((prueba) => prueba.result().state === estado);
    const fallas = [
      ...sueltos.map((error) => `Falló, fuera de una prueba: ${deDonde(error)}${primerRenglon(error)}`),
      ...archivos.flatMap((archivo) =>
        [archivo, ...archivo.children.allSuites()]
          .flatMap((grupo) => grupo.errors())
          .map((error) => `Falló: ${archivo.relativeModuleId}: ${primerRenglon(error)}`),
      ),
      ...pruebas.flatMap((prueba) => {
        const { state, errors } = prueba.result();
        if (!errors?.length) return [];
        const como = state === 'passed' ? 'Falló y pasó al repetirla' : 'Falló';
        return `${como}: ${prueba.module.relativeModuleId}: ${prueba.name}: ${primerRenglon(errors[0])}`;
      }),
    ];
    const bien = resultado === 'passed' && sueltos.length === 0;
    const cuenta = {
      buenas: enEstado('passed').length,
      malas: bien ? 0 : Math.max(enEstado('failed').length, 1),
      saltadas: enEstado('skipped').map(dondeSeSalto),
      fallas,
    };
    writeFileSync(this.destino, JSON.stringify(cuenta));
  }
}

/** El porqué está en el nombre del grupo o de la prueba. */
function dondeSeSalto(prueba) {
  let grupo = prueba;
  while (grupo.parent.type === 'suite') grupo = grupo.parent;
  return `${prueba.module.relativeModuleId}: ${grupo.name}`;
}

/** El archivo que corría cuando salió el error. Uno de vitest mismo no lo trae. */
function deDonde({ VITEST_TEST_PATH: archivo }) {
  return archivo ? `${relative(raiz, archivo)}: ` : '';
}

function primerRenglon({ name, message }) {
  return `${name}: ${message}`.split('\n', 1)[0];
}
