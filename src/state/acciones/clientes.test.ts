import { expect, test, vi } from 'vitest';
import { abono, cargo, cliente, fiada, HOY, hace } from '../../reglas/clientes/ejemplos.prueba.ts';
import { ponerVentas, repartirAbono } from '../../reglas/clientes/ventasFiadas.ts';
import { crearFuenteDePrueba } from '../tienda/fuente.prueba.ts';
import { crearMedioDePrueba } from '../tienda/medio.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

test('corregir un abono vuelve a deber el ticket, aunque ya pagado hubiera que traerlo de la nube', async () => {
  const debida = fiada('vieja', 100, 200);
  const pagada = ponerVentas([debida], repartirAbono([debida], 'mora', 100, HOY));
  const mora = cliente({
    movimientos: [abono({ monto: 100, fecha: HOY }), cargo({ monto: 100, fecha: debida.hora })],
  });
  const memoria = crearFuenteDePrueba({ clientes: [mora] });
  let desde = hace(90);
  const nube = {
    ...memoria,
    ventana: () => ({ desde, cargando: false }),
    async ampliar(hasta: Date) {
      desde = hasta;
      memoria.cambiar('ventas', (ventas) => [...ventas, ...pagada]);
    },
  };
  const t = crearTienda(nube, crearMedioDePrueba({ ahora: HOY })).valor;
  expect(t().corregirAbono(mora.id, 'h-abono', { monto: 30, motivo: 'Se tecleó mal' })).toBe(true);
  await vi.waitFor(() => expect(t().ventas).toMatchObject([{ id: 'vieja', cobrado: 30, fiado: 70 }]));
});
