/*
 * Checks which half-made blind counts come back and which are dropped, with the store set to blind
 * cuts. A count belongs to one person and one shift: it survives a change of session or the panel
 * being taken down, but not a new opening of the cash box.
 */
import { expect, it } from 'vitest';
import type { Acceso, Sesion } from '../../../../base/tipos/accesos.ts';
import { CONFIG_INICIAL } from '../../../../reglas/configuracion/ajustes.datos.ts';
import { abrirTienda } from '../../../compartido/pruebas/tiendaDePrueba.tsx';
import { boton, campo, dibujar, escribir, textos, tocar } from '../../../componentes/pruebas/dibujar.tsx';
import { PestanaCorte } from './PestanaCorte.tsx';

it('un arqueo a medias es de quien lo hizo: quien entra después empieza el suyo', async () => {
  const [lupita, memo] = ['lupita', 'memo'].map(
    (id) => ({ id, nombre: id, rol: 'dueno', correo: '', activo: true, tieneContrasena: true }) as Acceso,
  );
  const config = { ...CONFIG_INICIAL, caja: { ...CONFIG_INICIAL.caja, corteCiego: true } };
  const tienda = abrirTienda({
    config,
    accesos: [lupita!, memo!],
    caja: { abierta: true, fondo: 500, desde: new Date(), empleado: 'lupita' },
  });
  // Changing person puts up a fresh count at its first step, so each entry has to tap the button
  // again before the fields exist.
  const entra = async (acceso: Acceso) => {
    tienda.computadora.cambiarSesion({
      sesionId: acceso.id,
      acceso,
      token: null,
      desde: new Date(),
    } as Sesion);
    await tienda.alDia();
    tocar(boton('Hacer corte'));
  };
  dibujar(tienda.con(<PestanaCorte />));
  await entra(lupita!);
  escribir(campo('$200'), '3');
  await entra(memo!);
  expect(campo('$200').value).toBe('');
  escribir(campo('$200'), '5');
  // Going back to the first person must bring back 3 and not 5: the second count was saved beside
  // it, not over it.
  await entra(lupita!);
  expect(campo('$200').value).toBe('3');
});

it('quien se asoma a otra parte a medio contar sigue donde iba; en otro turno se empieza de nuevo', async () => {
  const config = { ...CONFIG_INICIAL, caja: { ...CONFIG_INICIAL.caja, corteCiego: true } };
  const tienda = abrirTienda({ config });
  tienda.t().abrirCaja(500);
  const dibujarDeNuevo = dibujar(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  escribir(campo('$200'), '3');
  expect(textos('.mv-nota')).toEqual([]);

  // Drawing null unmounts the panel and its state, so the 3 can only come back from what is kept
  // outside the component.
  dibujarDeNuevo(null);
  // The 39 comes in while nothing is drawn. The note below appears only if the expected amount was
  // saved with the count, not taken afresh on return.
  tienda.t().movimientoCaja({ tipo: 'entrada', monto: 39, motivo: 'Cambio' });
  dibujarDeNuevo(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  expect(campo('$200').value).toBe('3');
  expect(textos('.mv-nota')).toEqual(['Mientras contabas se movió dinero en otra caja: revisa tu conteo.']);

  dibujarDeNuevo(null);
  tienda.t().cerrarCaja(600);
  // A shift is told apart by its opening time in milliseconds, so the wait keeps both openings
  // from sharing one and bringing the old count back.
  await new Promise((seguir) => setTimeout(seguir, 5));
  tienda.t().abrirCaja(500);
  dibujarDeNuevo(tienda.con(<PestanaCorte />));
  tocar(boton('Hacer corte'));
  expect(campo('$200').value).toBe('');
  expect(textos('.mv-nota')).toEqual([]);
});
