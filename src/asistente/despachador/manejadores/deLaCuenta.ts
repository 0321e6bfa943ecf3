/*
 * Prepares the flows for the account and its team: editing data, giving access, changing a
 * password, updating and signing out. Names, phones and emails are checked against what was said
 * before being proposed; the last two flows need no data.
 */
import { nombreDicho, telefonoDicho } from '../../../reglas/palabras/dicho.ts';
import { resolverEntidad } from '../../../reglas/palabras/resolverEntidad.ts';
import { unaDe } from '../../../ui/compartido/guiado/lecturas.ts';
import { abrirFlujo } from '../abrirFlujo.ts';
import type { Manejador } from '../tipos.ts';
import { pideQueMande } from './contradicciones.ts';
import { editarDato } from './editarDato.ts';
import { correoDicho } from './lecturas.ts';

export const DE_LA_CUENTA = {
  editar_dato: editarDato,

  crear_acceso(tienda, a, dicho) {
    const rol = unaDe(a.rol, ['dueno', 'empleado']);
    // The owner role goes through only if the words ask for someone in charge; otherwise it
    // becomes null. The employee role needs no such backing.
    return abrirFlujo(tienda, 'acceso', {
      nombre: nombreDicho(a.nombre, dicho),
      rol: rol === 'dueno' && !pideQueMande(dicho) ? null : rol,
      telefono: telefonoDicho(a.telefono, dicho),
      correo: correoDicho(a.correo, dicho),
    });
  },

  contrasena_empleado(tienda, a, dicho) {
    const quien = resolverEntidad(tienda.accesos, a.persona, 'persona del equipo', dicho, true);
    return abrirFlujo(tienda, 'contrasena', { accesoId: quien.id }, quien);
  },

  actualizar_sistema: (tienda) => abrirFlujo(tienda, 'actualizar'),

  cerrar_sesion: (tienda) => abrirFlujo(tienda, 'sesion'),
} satisfies Record<string, Manejador>;
