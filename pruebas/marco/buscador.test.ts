import { expect } from 'vitest';
import { construirIndice, type DatosDelIndice } from '../../src/manual/busqueda/construirIndice.ts';
import type { EntradaDeBusqueda } from '../../src/manual/busqueda/tipos.ts';
import { AJUSTES_BUSCABLES } from '../../src/reglas/configuracion/ajustesBuscables.datos.ts';
import { seccionesVisibles } from '../../src/reglas/configuracion/secciones.ts';
import { PRODUCTOS_DEMO, PROVEEDORES_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { CLIENTES_DEMO } from '../../src/reglas/demo/historia.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { caminarDePrisa, caminarHacia, loGuardado } from './caminatas.ts';

function todoLoQueSeEncuentra(datos: DatosDelIndice): readonly EntradaDeBusqueda[] {
  const pasos = construirIndice({ ...datos, ajustes: AJUSTES_BUSCABLES });
  let paso = pasos.next();
  while (!paso.done) paso = pasos.next();
  return paso.value;
}

/** Con `BUSCADOR=todo` se camina hasta cada cosa que se puede encontrar; si no, a una de cada clase. */
const UNA_DE_CADA_CLASE = ['inv-baja', 'abas-intercambio'];
const TODO = process.env.BUSCADOR === 'todo';

prueba(
  'el guía lleva a lo que se busca, desde otra sección y sin cambiar nada',
  { timeout: 3_600_000 },
  async ({ abrir }) => {
    const programa = await abrir({ banco: 'abierta' });
    const entradas = todoLoQueSeEncuentra({
      modulos: seccionesVisibles(true),
      esDueno: true,
      productos: PRODUCTOS_DEMO.slice(0, 1),
      clientes: CLIENTES_DEMO.slice(0, 1),
      proveedores: PROVEEDORES_DEMO.slice(0, 1),
    }).filter(({ id }) => TODO || UNA_DE_CADA_CLASE.includes(id));
    await caminarDePrisa(programa);
    const antes = await loGuardado(programa);
    const fallas: Record<string, string> = {};
    for (const entrada of entradas) {
      const t0 = Date.now();
      const falla = await caminarHacia(programa, entrada);
      console.log(entrada.id, falla, Date.now() - t0);
      if (falla) fallas[entrada.id] = falla;
    }
    expect(fallas).toEqual({});
    expect((await loGuardado(programa)) === antes).toBe(true);
  },
);
